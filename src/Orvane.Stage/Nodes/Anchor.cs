namespace Orvane.Stage;

/// <summary>Names for points of a rectangle. (0, 0) is its upper left corner and (1, 1) its lower right one.</summary>
public static class Anchor
{
    public static readonly Vector2 topLeft = new(0, 0),
        top = new(.5f, 0),
        topRight = new(1, 0);
    public static readonly Vector2 left = new(0, .5f),
        center = new(.5f, .5f),
        right = new(1, .5f);
    public static readonly Vector2 bottomLeft = new(0, 1),
        bottom = new(.5f, 1),
        bottomRight = new(1, 1);
}
