using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Orvane.World.Documents;

namespace Orvane.World.Tests;

public class DocumentTests
{
    /// <summary>On the screen, an empty half of a page would look as if something were missing. The same is true of a page with only a line
    /// or two, also before a new page.</summary>
    [Theory]
    [InlineData(3, 0, 1)]
    [InlineData(70, 0, 2)]
    [InlineData(42, 20, 2)]
    public void Pages_are_not_empty_below_a_few_lines(int lines, int linesOfNewPage, int pages)
    {
        string path = Path.GetTempFileName();
        try
        {
            string text = "# Title\n" + points(lines) + (linesOfNewPage > 0 ? "---\n" + points(linesOfNewPage) : "");
            Press.print(text, path);

            float[] heights =
            [
                .. Regex
                    .Matches(File.ReadAllText(path, Encoding.Latin1), @"MediaBox \[0 0 \S+ ([\d.]+)\]")
                    .Select(page => float.Parse(page.Groups[1].Value, CultureInfo.InvariantCulture)),
            ];
            Assert.Equal(pages, heights.Length);
            Assert.All(heights[..^1], height => Assert.InRange(height, 840, 844));
            Assert.InRange(heights[^1], 150, 600);
        }
        finally
        {
            File.Delete(path);
        }

        static string points(int count) => string.Concat(Enumerable.Repeat("- A point.\n", count));
    }
}
