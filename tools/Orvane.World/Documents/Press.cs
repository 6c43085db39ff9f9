using Orvane.World.Data;
using SkiaSharp;

namespace Orvane.World.Documents;

/// Prints a text as a PDF of A4 pages. Lines begin with "# " for the title, "## " for a heading, "- " for a point of a list,
/// "| " for the row of a table; "![map]" stands for the map of the war; words between ** are bold.
sealed class Press : IDisposable
{
    const float pageWidth = 595,
        pageHeight = 842,
        margin = 56,
        bottom = pageHeight - 52,
        lineStep = 14.2f,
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
    readonly Action<SKCanvas, float>? map;
    readonly float mapShape;
    SKCanvas page = null!;
    float y;
    int number;

    // Paper has no pixels to fit letters to.
    static SKFont font(string face, float size) =>
        new(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", face + ".ttf")), size)
        {
            Hinting = SKFontHinting.None,
            LinearMetrics = true,
            Subpixel = true,
        };

    Press(Stream file, string subject, Action<SKCanvas, float>? map, float mapShape)
    {
        (this.subject, this.map, this.mapShape) = (subject, map, mapShape);
        // The same text gives the same file.
        document = SKDocument.CreatePdf(
            file,
            new SKDocumentPdfMetadata
            {
                Title = subject,
                Creation = DateTime.UnixEpoch,
                Modified = DateTime.UnixEpoch,
                RasterDpi = 150,
            }
        );
    }

    /// <param name="map">Draws the map so wide.</param>
    /// <param name="mapShape">Its height by its width.</param>
    public static void print(string content, string path, Action<SKCanvas, float>? map = null, float mapShape = 0)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using FileStream file = File.Create(path);
        string[] lines = content.ReplaceLineEndings("\n").Split('\n');
        using Press press = new(file, lines[0].TrimStart('#', ' '), map, mapShape);
        press.turnPage();
        foreach (string line in lines)
            press.set(TextTable.bound(line.Trim()));
        press.document.EndPage();
        press.document.Close();
    }

    void set(string line)
    {
        if (line == "")
            y += 5;
        else if (line == "![map]")
            drawMap();
        else if (line.StartsWith("# "))
            drawTitle(line[2..]);
        else if (line.StartsWith("## "))
            drawHeading(line[3..]);
        else if (line.StartsWith("- "))
        {
            need(lineStep);
            say("•", margin + 4);
            flow(line[2..], margin + 16, textWidth - 16);
        }
        else if (line.StartsWith("| "))
            drawRow(line.Trim('|', ' ').Split('|'));
        else
            flow(line, margin, textWidth);
    }

    void turnPage()
    {
        if (number > 0)
            document.EndPage();
        page = document.BeginPage(pageWidth, pageHeight);
        y = margin;
        if (++number == 1)
            return;
        brush.Color = ink;
        page.DrawText(subject, margin, pageHeight - 32, SKTextAlign.Left, small, brush);
        page.DrawText(number.ToString(), pageWidth - margin, pageHeight - 32, SKTextAlign.Right, small, brush);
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
        // The three hoists of the war, side by side.
        foreach (var (colour, i) in new uint[] { 0xFFB8352E, 0xFF1E5292, 0xFFE2A02C }.Select((colour, i) => (colour, i)))
        {
            brush.Color = colour;
            page.DrawRect(i * pageWidth / 3, 104, pageWidth / 3, 6, brush);
        }
        brush.Color = paper;
        page.DrawText(words, margin, 68, SKTextAlign.Left, title, brush);
        y = 130;
    }

    void drawHeading(string words)
    {
        y += 8;
        need(60);
        brush.Color = panel;
        y += 14;
        page.DrawText(words, margin, y, SKTextAlign.Left, heading, brush);
        y += 10;
    }

    void drawMap()
    {
        // The rest of the sheet should find room below it.
        float height = Math.Min(textWidth * mapShape, 300),
            width = height / mapShape;
        need(height + 10);
        page.Save();
        page.Translate((pageWidth - width) / 2, y);
        page.ClipRect(new(0, 0, width, height));
        map?.Invoke(page, width);
        page.Restore();
        y += height + 10;
    }

    void drawRow(string[] cells)
    {
        float first = textWidth * 0.27f,
            top = y;
        int pageBefore = number;
        need(34);
        if (number != pageBefore)
            top = y;
        flow($"**{cells[0].Trim()}**", margin, first - 8);
        float left = y;
        y = top;
        flow(string.Join(" ", cells.Skip(1).Select(cell => cell.Trim())), margin + first, textWidth - first);
        y = Math.Max(left, y) + 3;
        brush.Color = line;
        page.DrawRect(margin, y - 1, textWidth, 0.5f, brush);
        y += 3;
    }

    void say(string words, float x)
    {
        brush.Color = ink;
        page.DrawText(words, x, y + 11, SKTextAlign.Left, text, brush);
    }

    /// Sets words from left to right and begins a new line where the next would not fit.
    void flow(string words, float left, float width)
    {
        need(lineStep);
        float x = left;
        bool strong = false;
        foreach (string part in words.Split("**"))
        {
            SKFont cut = strong ? bold : text;
            foreach (string word in part.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                float length = cut.MeasureText(word);
                // A full stop after bold words belongs to them.
                bool clings = x > left && word is "." or ",";
                if (clings)
                    x -= text.MeasureText(" ");
                else if (x > left && x + length > left + width)
                {
                    (x, y) = (left, y + lineStep);
                    need(lineStep);
                }
                brush.Color = ink;
                page.DrawText(word, x, y + 11, SKTextAlign.Left, cut, brush);
                x += length + text.MeasureText(" ");
            }
            strong = !strong;
        }
        y += lineStep + 2;
    }

    public void Dispose()
    {
        document.Dispose();
        brush.Dispose();
        foreach (SKFont cut in new[] { text, bold, small, heading, title })
            cut.Dispose();
    }
}
