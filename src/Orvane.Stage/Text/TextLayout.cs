namespace Orvane.Stage;

/// <summary>A text that has been divided into lines, so that it can be painted quickly. It must be created again only if the text or the
/// available room changes.</summary>
public sealed class TextLayout
{
    public readonly record struct Run(
        string text,
        Font font,
        Color? color,
        Picture? picture,
        bool tinted,
        Vector2 at,
        float width,
        int line
    );

    readonly record struct Line(float width, float top, float height);

    // The width of a text may be a tiny bit larger than its room because of rounding errors. Such a text still stays on one line.
    const float slack = .05f;

    readonly List<Run> runs = [];
    readonly List<Line> lines = [];
    readonly ITextMeasure measure;
    readonly IReadOnlyList<TextPiece> pieces;
    readonly float room,
        spacing;
    int lineStart;
    float x,
        y;

    /// <summary>Divides a text into lines. `lineHeight` is the height of a line in relation to the size of the font. If it is 0, the font
    /// decides.</summary>
    public TextLayout(IReadOnlyList<TextPiece> pieces, ITextMeasure measure, float room = float.PositiveInfinity, float lineHeight = 0)
    {
        this.pieces = pieces;
        this.measure = measure;
        this.room = room + slack;
        spacing = lineHeight;
        for (int i = 0; i < pieces.Count; i++)
            if (pieces[i].picture is { } picture)
                place(pieces[i], picture, i);
            else
                place(pieces[i], i);
        if (pieces.Count > 0)
            endLine(pieces[^1].font);
        size = new(lines.Count == 0 ? 0 : lines.Max(line => line.width), y);
    }

    public Vector2 size { get; }
    public int lineCount => lines.Count;
    public IReadOnlyList<Run> all => runs;

    /// <summary>Returns how far a piece of text must be moved to the right so that its line is aligned. `width` is the whole room. `align`
    /// is 0 for left, 0.5 for the middle, and 1 for right.</summary>
    public float indent(in Run run, float width, float align) => align == 0 ? 0 : (width - lines[run.line].width) * align;

    void place(TextPiece piece, Picture picture, int index)
    {
        float high = piece.font.size * 1.15f,
            wide = high * picture.width / MathF.Max(1, picture.height);
        if (x > 0 && x + wide + glued(index + 1) > room)
            endLine(piece.font);
        runs.Add(new("", piece.font, piece.color, picture, piece.tinted, new(x, high), wide, lines.Count));
        x += wide;
    }

    void place(TextPiece piece, int index)
    {
        string text = piece.text;
        int from = 0,
            at = 0;
        float start = x;

        void flush(int end)
        {
            if (end > from)
                runs.Add(
                    new(
                        text[from..end],
                        piece.font,
                        piece.color,
                        null,
                        false,
                        new(start, 0),
                        measure.width(text.AsSpan(from, end - from), piece.font),
                        lines.Count
                    )
                );
        }

        while (at < text.Length)
        {
            if (text[at] == '\n')
            {
                flush(at);
                endLine(piece.font);
                from = ++at;
                start = 0;
                continue;
            }
            int end = wordEnd(text, at, out int letters);
            float word = measure.width(text.AsSpan(at, letters - at), piece.font);
            float together = end == text.Length && letters == end ? word + glued(index + 1) : word;
            if (x + together > room && x > 0 && mayBreak(at, index))
            {
                flush(trimmed(text, from, at));
                endLine(piece.font);
                from = at;
                start = 0;
            }
            if (x + word > room && x == 0 && letters - at > 1)
            {
                // A single word that is too long for a line is broken at any letter.
                letters = end = at + fitting(text.AsSpan(at, letters - at), piece.font);
                word = measure.width(text.AsSpan(at, letters - at), piece.font);
                x += word;
                flush(end);
                if (end < text.Length)
                    endLine(piece.font);
                from = at = end;
                start = x;
                continue;
            }
            x += word + measure.width(text.AsSpan(letters, end - letters), piece.font);
            at = end;
        }
        flush(text.Length);
    }

    int fitting(ReadOnlySpan<char> word, Font font)
    {
        float width = 0;
        int fit = 0;
        foreach (var letter in word.EnumerateRunes())
        {
            width += measure.advance(letter, font);
            if (fit > 0 && width > room)
                break;
            fit += letter.Utf16SequenceLength;
        }
        return fit;
    }

    // Returns the width of the next piece of text that must stay on the same line because there is no space before it. An example is a full
    // stop after a coloured word. If this text is wider than the whole line, the rest is not measured.
    float glued(int index)
    {
        float width = 0;
        for (; float.IsFinite(room) && width <= room && index < pieces.Count && pieces[index].picture == null; index++)
        {
            string text = pieces[index].text;
            if (text.Length == 0)
                continue;
            if (text[0] is ' ' or '\n')
                return width;
            int end = wordEnd(text, 0, out int letters);
            width += measure.width(text.AsSpan(0, letters), pieces[index].font);
            if (end < text.Length || letters < end)
                return width;
        }
        return width;
    }

    bool mayBreak(int at, int index)
    {
        if (at > 0 || index == 0)
            return true;
        var last = pieces[index - 1];
        return last.picture != null || last.text.Length > 0 && last.text[^1] is ' ' or '-' or '\n';
    }

    /// <summary>Returns the next position at which the line can be broken: after spaces or after a hyphen. `letters` is the position before
    /// these spaces.</summary>
    static int wordEnd(string text, int at, out int letters)
    {
        while (at < text.Length && text[at] is not (' ' or '\n' or '-'))
            at++;
        if (at < text.Length && text[at] == '-')
            at++;
        letters = at;
        while (at < text.Length && text[at] == ' ')
            at++;
        return at;
    }

    static int trimmed(string text, int from, int end)
    {
        while (end > from && text[end - 1] == ' ')
            end--;
        return end;
    }

    void endLine(Font font)
    {
        float ascent = 0,
            descent = 0,
            width = 0,
            greatest = 0;
        int first = lineStart;
        for (int i = first; i < runs.Count; i++)
        {
            ascent = MathF.Max(ascent, measure.ascent(runs[i].font));
            descent = MathF.Max(descent, measure.descent(runs[i].font));
            greatest = MathF.Max(greatest, runs[i].font.size);
            width = MathF.Max(width, runs[i].at.X + (runs[i].picture != null ? runs[i].width : seen(runs[i])));
        }
        if (first == runs.Count)
            (ascent, descent, greatest) = (measure.ascent(font), measure.descent(font), font.size);
        float high = spacing > 0 ? spacing * greatest : ascent + descent;
        float baseline = y + (high - ascent - descent) / 2 + ascent;
        for (int i = first; i < runs.Count; i++)
        {
            var run = runs[i];
            // Pictures are placed a little lower than letters, so that their middle is at the same height.
            runs[i] = run with { at = new(run.at.X, run.picture == null ? baseline : baseline + run.font.size * .22f - run.at.Y) };
        }
        lines.Add(new(width, y, high));
        lineStart = runs.Count;
        y += high;
        x = 0;
    }

    // Spaces at the end of a line are not counted in its width.
    float seen(in Run run) => run.text.EndsWith(' ') ? measure.width(run.text.AsSpan().TrimEnd(' '), run.font) : run.width;
}
