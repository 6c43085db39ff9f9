using System.Text;

namespace Orvane.Stage;

/// <summary>Reads the fonts next to the program, all of them styles of Open Sans. Each file is read when it is first needed.</summary>
public sealed class Fonts : ITextMeasure
{
    readonly string folder;
    readonly Typeface?[] faces = new Typeface?[64];

    public Fonts(string? folder = null) => this.folder = folder ?? Path.Combine(AppContext.BaseDirectory, "fonts");

    public Typeface face(Font font)
    {
        int place = ((int)font.width * 8 + (int)font.weight) * 2 + (font.italic ? 1 : 0);
        return faces[place] ??= read(font);
    }

    public float width(ReadOnlySpan<char> text, Font font)
    {
        var face = this.face(font);
        float ems = 0;
        int letters = 0;
        foreach (var letter in text.EnumerateRunes())
        {
            ems += face.advance(letter);
            letters++;
        }
        return ems * font.size + letters * font.spacing;
    }

    public float advance(Rune letter, Font font) => face(font).advance(letter) * font.size + font.spacing;

    public float ascent(Font font) => face(font).ascent * font.size;

    public float descent(Font font) => face(font).descent * font.size;

    Typeface read(Font font)
    {
        string path = Path.Combine(folder, fileName(font));
        try
        {
            return new(File.ReadAllBytes(path));
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            StageLog.warn($"The font {path} is missing or broken: {problem.Message}");
            // If a style of the font is missing, the regular style replaces it. If that is missing too, texts are invisible.
            return font is { weight: FontWeight.Regular, width: FontWidth.Normal, italic: false } ? new() : face(new(font.size));
        }
    }

    static string fileName(Font font)
    {
        string width = font.width == FontWidth.Normal ? "" : "_" + font.width;
        string cut = font is { weight: FontWeight.Regular, italic: true } ? "Italic" : font.weight + (font.italic ? "Italic" : "");
        return $"OpenSans{width}-{cut}.ttf";
    }
}
