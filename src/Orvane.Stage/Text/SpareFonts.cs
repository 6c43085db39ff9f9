using System.Text;

namespace Orvane.Stage;

/// <summary>Finds fonts of the operating system for letters that are missing in the game's own fonts. They are needed because players write
/// names in many languages. A font is read only when one of its letters is needed.</summary>
public sealed class SpareFonts(IEnumerable<string> folders)
{
    // The names of font files that contain many letters. They come with Windows, macOS or Linux. The first ones in the list are tried
    // first.
    static readonly string[] known =
    [
        "Arial Unicode.ttf",
        "msyh.ttc",
        "msyh.ttf",
        "malgun.ttf",
        "YuGothM.ttc",
        "segoeui.ttf",
        "seguisym.ttf",
        "wqy-microhei.ttc",
        "wqy-zenhei.ttc",
        "DroidSansFallbackFull.ttf",
        "DroidSansFallback.ttf",
        "NotoSansCJK-Regular.ttc",
        "uming.ttc",
        "ipag.ttf",
        "NanumGothic.ttf",
        "DejaVuSans.ttf",
    ];

    public static SpareFonts ofSystem { get; } =
        new([
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
            "/System/Library/Fonts",
            "/Library/Fonts",
            "/usr/share/fonts",
            "/usr/local/share/fonts",
            Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "fonts"),
        ]);

    readonly List<Typeface> open = [];
    Queue<string>? closed;

    /// <summary>Returns a font that has the letter, or null if there is none.</summary>
    public Typeface? with(Rune letter)
    {
        lock (open)
        {
            if (open.Find(face => face.has(letter)) is { } face)
                return face;
            closed ??= new(find());
            while (closed.TryDequeue(out string? path))
                if (read(path) is { } next)
                {
                    open.Add(next);
                    if (next.has(letter))
                        return next;
                }
            return null;
        }
    }

    IEnumerable<string> find()
    {
        EnumerationOptions everywhere = new() { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return folders
            .Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.tt?", everywhere))
            .Where(path => known.Contains(Path.GetFileName(path)))
            .OrderBy(path => Array.IndexOf(known, Path.GetFileName(path)))
            .DistinctBy(Path.GetFileName);
    }

    static Typeface? read(string path)
    {
        try
        {
            return new(File.ReadAllBytes(path), isOfSystem: true);
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            StageLog.warn($"The font {path} cannot help out: {problem.Message}");
            return null;
        }
    }
}
