namespace Orvane.Stage;

/// <summary>Four distances: left, top, right and bottom, for example the padding of a node. `padding = 20` sets all of them. With `padding
/// = (12, 8)`, the first number is for left and right, and the second for top and bottom.</summary>
public readonly record struct Edges(float left, float top, float right, float bottom)
{
    public float wide => left + right;
    public float high => top + bottom;
    public Vector2 size => new(wide, high);

    public static implicit operator Edges(float all) => new(all, all, all, all);

    public static implicit operator Edges((float sides, float ends) both) => new(both.sides, both.ends, both.sides, both.ends);

    public static implicit operator Edges((float left, float top, float right, float bottom) each) =>
        new(each.left, each.top, each.right, each.bottom);
}
