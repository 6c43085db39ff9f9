using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Orvane.World.Documents;

namespace Orvane.World.Tests;

public class DocumentTests
{
    /// <summary>On the screen, an empty half of a page would look as if something were missing.</summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(70, 2)]
    public void The_last_page_ends_where_its_text_ends(int lines, int pages)
    {
        string path = Path.GetTempFileName();
        try
        {
            Press.print("# Title\n" + string.Concat(Enumerable.Repeat("- A point.\n", lines)), path);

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
    }
}
