namespace Orvane.App;

/// <summary>A line that separates the parts of a panel.</summary>
sealed class ThinLine : Node
{
    public ThinLine()
    {
        stretch = Stretch.Width;
        height = 1;
        surface = new Flat(Palette.keyline);
    }
}
