namespace Orvane.Stage;

public readonly record struct Rect(float x, float y, float width, float height)
{
    public Rect(Vector2 corner, Vector2 size)
        : this(corner.X, corner.Y, size.X, size.Y) { }

    public float right => x + width;
    public float bottom => y + height;
    public Vector2 corner => new(x, y);
    public Vector2 size => new(width, height);
    public Vector2 center => new(x + width / 2, y + height / 2);
    public bool isEmpty => width <= 0 || height <= 0;

    public bool contains(Vector2 point) => point.X >= x && point.Y >= y && point.X < right && point.Y < bottom;

    public bool meets(in Rect other) => x < other.right && other.x < right && y < other.bottom && other.y < bottom;

    public Rect shrink(Edges by) => new(x + by.left, y + by.top, MathF.Max(0, width - by.wide), MathF.Max(0, height - by.high));

    public Rect grow(float by) => new(x - by, y - by, width + 2 * by, height + 2 * by);

    public Rect moved(Vector2 by) => new(x + by.X, y + by.Y, width, height);

    public Rect common(in Rect other) =>
        between(MathF.Max(x, other.x), MathF.Max(y, other.y), MathF.Min(right, other.right), MathF.Min(bottom, other.bottom));

    public Rect with(in Rect other) =>
        isEmpty ? other
        : other.isEmpty ? this
        : between(MathF.Min(x, other.x), MathF.Min(y, other.y), MathF.Max(right, other.right), MathF.Max(bottom, other.bottom));

    /// <summary>Returns the smallest rectangle that contains this one after it has been moved, rotated or scaled. Its own sides are
    /// horizontal and vertical.</summary>
    public Rect seenThrough(in Matrix3x2 place)
    {
        if (place.M12 == 0 && place.M21 == 0 && place.M11 > 0 && place.M22 > 0)
            return new(x * place.M11 + place.M31, y * place.M22 + place.M32, width * place.M11, height * place.M22);
        Vector2 a = Vector2.Transform(corner, place),
            b = Vector2.Transform(new(right, y), place);
        Vector2 c = Vector2.Transform(new(x, bottom), place),
            d = Vector2.Transform(new(right, bottom), place);
        Vector2 low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)),
            high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new(low, high - low);
    }

    public static Rect between(float left, float top, float right, float bottom) =>
        new(left, top, MathF.Max(0, right - left), MathF.Max(0, bottom - top));
}
