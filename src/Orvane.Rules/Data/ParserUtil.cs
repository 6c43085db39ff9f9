using System.Globalization;
using System.Text;

namespace Orvane.Rules;

/// <summary>Reads data files, which are JSON texts, into plain dictionaries and lists. Writes them on one line of ASCII.</summary>
public static partial class ParserUtil
{
    const NumberStyles anyNumber = NumberStyles.Float | NumberStyles.AllowThousands;
    static readonly CultureInfo invariant = CultureInfo.InvariantCulture;

    /// <summary>Reads a file. Null when it does not exist or when its text is no JSON object. Throws when an existing file cannot be
    /// opened.</summary>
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

    /// <summary>The first line that cannot be read, for people who write such a file by hand. Null
    /// when the file is valid or missing.</summary>
    public static long? faultyLine(string path)
    {
        if (!File.Exists(path))
            return null;
        return JsonText.read(File.ReadAllText(path), out long line) is Dictionary<string, object?> ? null : line;
    }

    /// <summary>Explains to its author why an existing file could not be read.</summary>
    public static string faultIn(string path) => JsonText.faultIn(File.ReadAllText(path));

    /// <summary>Writes the file. The new one is first written next to the old one and then replaces it, so that the old file survives a
    /// full disk.</summary>
    public static bool save(Dictionary<string, object?> data, string path, bool force)
    {
        if (!force && File.Exists(path))
            throw new FileExistsException("File already exists : " + path);

        string beside = path + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            SystemUtil.beforeChange?.Invoke();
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

    // Guid.TryParse also accepts a form with nested hexadecimal numbers, which no file contains.
    static Guid? readGuid(string? text) =>
        text != null && !text.Contains("0x", StringComparison.OrdinalIgnoreCase) && Guid.TryParse(text, out var id) ? id : null;
}
