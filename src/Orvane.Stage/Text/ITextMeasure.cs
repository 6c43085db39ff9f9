using System.Text;

namespace Orvane.Stage;

/// <summary>Measures without a window, and the same at every scale of it.</summary>
public interface ITextMeasure
{
    float width(ReadOnlySpan<char> text, Font font);
    float advance(Rune letter, Font font);

    /// <summary>From the top of a line to its baseline, and from there to its bottom.</summary>
    float ascent(Font font);
    float descent(Font font);
}
