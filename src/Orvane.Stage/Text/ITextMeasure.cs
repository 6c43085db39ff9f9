using System.Text;

namespace Orvane.Stage;

/// <summary>Measures texts. This needs no window. The result does not depend on how much the window scales the stage.</summary>
public interface ITextMeasure
{
    float width(ReadOnlySpan<char> text, Font font);
    float advance(Rune letter, Font font);

    /// <summary>Returns the distance from the top of a line to its baseline. `descent` is the distance from there to its bottom.</summary>
    float ascent(Font font);
    float descent(Font font);
}
