namespace Orvane.Stage;

/// <summary>The room at the four sides. `padding = 20` sets all of them, `padding = (12, 8)` first left
/// and right, then top and bottom.</summary>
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
