using System.Security.Cryptography;
using System.Text;
using Orvane.World.Data;
using SkiaSharp;

namespace Orvane.World.Documents;

/// <summary>Prints a text as a PDF with A4 pages. Lines begin with `# ` for the title, `## ` for a heading, `- ` for an item of a list, and
/// `| ` for a row of a table. `![map]` is the map of the scenario, `---` a new page, and words between `**` are bold.</summary>
sealed class Press : IDisposable
{
    const float pageWidth = 595,
        pageHeight = 842,
        margin = 56,
        foot = 52,
        bottom = pageHeight - foot,
        textWidth = pageWidth - 2 * margin;
    static readonly SKColor ink = 0xFF14211E,
        panel = 0xFF18332E,
        paper = 0xFFF3EEDF,
        line = 0xFFB8CBC3;

    readonly SKDocument document;
    readonly SKFont text = font("OpenSans-Regular", 10.5f),
        bold = font("OpenSans-Bold", 10.5f),
        small = font("OpenSans-Regular", 8),
        heading = font("OpenSans_Condensed-ExtraBold", 17),
        title = font("OpenSans_Condensed-ExtraBold", 30);
    readonly SKPaint brush = new() { IsAntialias = true };
    readonly string subject;
    readonly float lineStep;
    readonly Action<SKCanvas, float>? map;
    readonly float mapShape;
    (int pages, float end) length;
    SKCanvas page = null!;
    float y,
        shortest = bottom;
    int number;

    // Hinting is off, because paper has no pixels to which letters must be fitted.
    static SKFont font(string face, float size) =>
        new(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", face + ".ttf")), size)
        {
            Hinting = SKFontHinting.None,
            LinearMetrics = true,
            Subpixel = true,
        };

    Press(Stream file, string content, float lineStep, Action<SKCanvas, float>? map, float mapShape)
    {
        subject = content.Split('\n')[0].TrimStart('#', ' ');
        (this.lineStep, this.map, this.mapShape) = (lineStep, map, mapShape);
        // The dates are fixed, so that the same text always gives the same file.
        document = SKDocument.CreatePdf(
            file,
            new SKDocumentPdfMetadata
            {
                Title = subject,
                Keywords = markOf(content),
                Creation = DateTime.UnixEpoch,
                Modified = DateTime.UnixEpoch,
                RasterDpi = 150,
            }
        );
    }

    /// <summary>A short hash of the text. Each sheet contains the one of the text from which it was printed.</summary>
    public static string markOf(string content) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(content.ReplaceLineEndings("\n"))), 0, 8);

    /// <param name="map">Draws the map in the given width.</param>
    /// <param name="mapShape">The height of the map divided by its width.</param>
    public static void print(string content, string path, Action<SKCanvas, float>? map = null, float mapShape = 0)
    {
        content = content.ReplaceLineEndings("\n");
        (int pages, float end, float shortest) measured(float lineStep) => set(Stream.Null, content, lineStep, map, mapShape, default);
        // If only a few lines are left for a page, slightly closer lines make room for them on the pages before.
        float[] lineSteps = [14.2f, 13.8f, 13.4f, 13, 12.6f];
        float lineStep = lineSteps.FirstOrDefault(step => measured(step) is (1, _, _) or (_, _, > pageHeight / 4), lineSteps[0]);
        var (pages, end, _) = measured(lineStep);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using FileStream file = File.Create(path);
        set(file, content, lineStep, map, mapShape, (pages, end));
    }

    /// <param name="length">The number of pages, and where the last one ends. It is cut off there, because an empty rest looks
    /// like a missing page on the screen.</param>
    /// <returns>The number of pages that were printed, where the text of the last one ended, and where that of the shortest one
    /// ended.</returns>
    static (int pages, float end, float shortest) set(
        Stream file,
        string content,
        float lineStep,
        Action<SKCanvas, float>? map,
        float mapShape,
        (int pages, float end) length
    )
    {
        using Press press = new(file, content, lineStep, map, mapShape) { length = length };
        press.turnPage();
        string[] lines = [.. content.Split('\n').Select(line => TextTable.printed(line.Trim()))];
        for (int i = 0; i < lines.Length; i++)
            press.set(lines[i], lines.Skip(i + 1).FirstOrDefault(next => next != "") ?? "");
        press.document.EndPage();
        press.document.Close();
        return (press.number, press.y, Math.Min(press.shortest, press.y));
    }

    void set(string line, string next)
    {
        if (line == "")
            y += lineStep / 3;
        else if (line == "![map]")
            drawMap();
        else if (line.StartsWith("# "))
            drawTitle(line[2..]);
        else if (line.StartsWith("## "))
            drawHeading(line[3..], next);
        else if (line == "---")
            turnPage();
        else if (line.StartsWith("- "))
            flow(line[2..], margin + 16, textWidth - 16, "•");
        else if (line.StartsWith("| "))
            drawRow(line.Trim('|', ' ').Split('|'));
        else
            flow(line, margin, textWidth);
    }

    void turnPage()
    {
        if (number > 0)
        {
            shortest = Math.Min(shortest, y);
            document.EndPage();
        }
        float height = ++number == length.pages ? length.end + foot : pageHeight;
        page = document.BeginPage(pageWidth, height);
        y = margin;
        if (number == 1)
            return;
        brush.Color = ink;
        page.DrawText(subject, margin, height - 32, SKTextAlign.Left, small, brush);
        page.DrawText(number.ToString(), pageWidth - margin, height - 32, SKTextAlign.Right, small, brush);
    }

    void need(float height)
    {
        if (y + height > bottom)
            turnPage();
    }

    void drawTitle(string words)
    {
        brush.Color = panel;
        page.DrawRect(0, 0, pageWidth, 104, brush);
        // The colours of the three sides, next to each other.
        foreach (var (colour, i) in new uint[] { 0xFFB8352E, 0xFF1E5292, 0xFFE2A02C }.Select((colour, i) => (colour, i)))
        {
            brush.Color = colour;
            page.DrawRect(i * pageWidth / 3, 104, pageWidth / 3, 6, brush);
        }
        brush.Color = paper;
        page.DrawText(words, margin, 68, SKTextAlign.Left, title, brush);
        y = 130;
    }

    /// <summary>A heading stays on one page with the text that follows it. Alone at the foot of a page it
    /// would look like an empty chapter.</summary>
    void drawHeading(string words, string next)
    {
        y += 8;
        need(32 + broken(next, textWidth * .7f).Count * lineStep);
        brush.Color = panel;
        y += 14;
        page.DrawText(words, margin, y, SKTextAlign.Left, heading, brush);
        y += 10;
    }

    /// <summary>The map is as wide as the page, because its names are small.</summary>
    void drawMap()
    {
        float height = pageWidth * mapShape;
        need(height + 10);
        y += 4;
        page.Save();
        page.Translate(0, y);
        page.ClipRect(new(0, 0, pageWidth, height));
        map?.Invoke(page, pageWidth);
        page.Restore();
        y += height + 10;
    }

    void drawRow(string[] cells)
    {
        float first = textWidth * 0.27f;
        var name = broken($"**{cells[0].Trim()}**", first - 8);
        var text = broken(string.Join(" ", cells.Skip(1).Select(cell => cell.Trim())), textWidth - first);
        float height = Math.Max(name.Count, text.Count) * lineStep + 2;
        need(height + 3);
        say(name, margin);
        say(text, margin + first);
        y += height + 3;
        brush.Color = line;
        page.DrawRect(margin, y - 1, textWidth, 0.5f, brush);
        y += 3;
    }

    /// <summary>Writes words on as many lines as they need, and keeps these lines on one page.</summary>
    void flow(string words, float left, float width, string point = "")
    {
        var lines = broken(words, width);
        need(lines.Count * lineStep);
        lines[0].Add((point, text, -12));
        say(lines, left);
        y += lines.Count * lineStep + 2;
    }

    void say(List<List<(string word, SKFont cut, float x)>> lines, float left)
    {
        brush.Color = ink;
        foreach (var (line, i) in lines.Select((line, i) => (line, i)))
        foreach (var (word, cut, x) in line)
            page.DrawText(word, left + x, y + i * lineStep + 11, SKTextAlign.Left, cut, brush);
    }

    List<List<(string word, SKFont cut, float x)>> broken(string words, float width)
    {
        List<List<(string word, SKFont cut, float x)>> lines =
        [
            [],
        ];
        float x = 0;
        bool strong = false;
        foreach (string part in words.Split("**"))
        {
            SKFont cut = strong ? bold : text;
            foreach (string word in part.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                float length = cut.MeasureText(word);
                // A mark after bold words follows them without a space. French marks bring their own space.
                if (x > 0 && (word is "." or "," || word.StartsWith('\u00A0')))
                    x -= text.MeasureText(" ");
                else if (x > 0 && x + length > width)
                {
                    lines.Add([]);
                    x = 0;
                }
                lines[^1].Add((word, cut, x));
                x += length + text.MeasureText(" ");
            }
            strong = !strong;
        }
        return lines;
    }

    public void Dispose()
    {
        document.Dispose();
        brush.Dispose();
        foreach (SKFont cut in new[] { text, bold, small, heading, title })
            cut.Dispose();
    }
}
