using System.Globalization;
using System.Text;

namespace Orvane.Rules;

/// <summary>Data files: JSON texts read as plain dictionaries and lists, and written back on one line of ASCII.</summary>
public static partial class ParserUtil
{
    const NumberStyles anyNumber = NumberStyles.Float | NumberStyles.AllowThousands;
    static readonly CultureInfo invariant = CultureInfo.InvariantCulture;

    /// <summary>None when there is no file or its text forms no object. Errors of reading an existing file are the caller's.</summary>
    public static Dictionary<string, object?>? load(string? path)
    {
        var file = File.Exists(path) ? load(File.ReadAllBytes(path)) : null;
        if (file != null)
            ReadingNotes.current?.files.Add((path!, file));
        return file;
    }

    public static Dictionary<string, object?>? load(byte[]? bytes)
    {
        if (bytes is not { Length: > 0 })
            return null;
        using var reader = new StreamReader(new MemoryStream(bytes), Encoding.UTF8, detectEncodingFromByteOrderMarks: true);
        return load(reader);
    }

    public static Dictionary<string, object?>? load(TextReader reader)
    {
        using (reader)
            return JsonText.read(reader.ReadToEnd()) as Dictionary<string, object?>;
    }

    /// <summary>For whoever writes such a file himself: the first line that cannot be read. Null when all is well, or no file there.</summary>
    public static long? faultyLine(string path)
    {
        if (!File.Exists(path))
            return null;
        return JsonText.read(File.ReadAllText(path), out long line) is Dictionary<string, object?> ? null : line;
    }

    /// <summary>Why a file that is there gives nothing, for whoever has written it.</summary>
    public static string faultIn(string path) => JsonText.faultIn(File.ReadAllText(path));

    /// <summary>The old file stays whole until the new one stands beside it: a full disk costs nothing.</summary>
    public static bool save(Dictionary<string, object?> data, string path, bool force)
    {
        if (!force && File.Exists(path))
            throw new FileExistsException("File already exists : " + path);

        string beside = path + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write))
            {
                file.Write(Encoding.ASCII.GetBytes(encode(data)));
                file.Flush(flushToDisk: true);
            }
            SystemUtil.insist(() => File.Move(beside, path, overwrite: true));
            return true;
        }
        catch (Exception e)
        {
            Debugger.LogException(e);
            SystemUtil.deleteFile(beside);
            return false;
        }
    }

    public static string encode(Dictionary<string, object?> data) => JsonText.write(data);

    public static int toInt(string? text, int defaultValue) =>
        text == null ? 0
        : int.TryParse(text, NumberStyles.Integer, invariant, out int value) ? value
        : defaultValue;

    public static float toFloat(string? text, float defaultValue) =>
        text == null ? 0
        : float.TryParse(text, anyNumber, invariant, out float value) ? value
        : defaultValue;

    public static Guid toGuid(string? text, Guid defaultValue) => readGuid(text) ?? defaultValue;

    // Guid.Parse also takes a form of nested hexadecimal numbers, which no file holds.
    static Guid? readGuid(string? text) =>
        text != null && !text.Contains("0x", StringComparison.OrdinalIgnoreCase) && Guid.TryParse(text, out var id) ? id : null;
}
