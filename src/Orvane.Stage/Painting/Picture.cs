namespace Orvane.Stage;

/// A picture in memory or on its way there. Its size is known at once, so that a layout never jumps.
public partial class Picture(string name, int width, int height)
{
    public string name { get; } = name;
    public int width { get; } = width;
    public int height { get; } = height;
    public Vector2 size => new(width, height);
}
