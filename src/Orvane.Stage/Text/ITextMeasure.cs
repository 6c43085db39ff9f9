using System.Text;

namespace Orvane.Stage;

/// <summary>Measures text without a window. The results are the same at every scale of the window.</summary>
public interface ITextMeasure
{
    float width(ReadOnlySpan<char> text, Font font);
    float advance(Rune letter, Font font);

    /// <summary>Returns the distance from the top of a line to its baseline. `descent` is the distance from there to its bottom.</summary>
    float ascent(Font font);
    float descent(Font font);
}
