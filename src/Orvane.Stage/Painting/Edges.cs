namespace Orvane.Stage;

/// <summary>Room kept free at the four sides. `padding = 20` and `padding =
/// (12, 8)` (sides, then top and bottom) read as they are meant.</summary>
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
