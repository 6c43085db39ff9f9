namespace Orvane.Stage;

/// <summary>Collects everything that is visible in a frame as a few long lists of triangles. It does not draw them, so it also works
/// without a window. An `Easel` sends the lists to the graphics card.</summary>
public sealed partial class FramePainter(Fonts fonts) : IPainter
{
    internal readonly Atlas atlas = new();

    internal Corner[] corners = new Corner[1 << 16];
    internal int[] order = new int[3 << 16];
    internal int cornerCount,
        orderCount;

    Matrix3x2 toPixels = Matrix3x2.Identity;
    Sheet? sheet;
    Rect window;

    public Matrix3x2 place
    {
        get => toPixels;
        set => toPixels = value;
    }
    public float alpha { get; set; } = 1;
    public Rect seen { get; private set; }

    /// <summary>The number of triangles in the frame, for measurements.</summary>
    public int triangleCount => orderCount / 3;
    public int callCount { get; private set; }

    public Vector2 size => window.size;

    /// <summary>Begins a new, empty frame. Set `moves` to false for a single picture: all letters are then drawn in the exact size, however
    /// long that takes.</summary>
    public void begin(int pixelsWide, int pixelsHigh, bool moves = true)
    {
        window = seen = edge = new(0, 0, pixelsWide, pixelsHigh);
        place = Matrix3x2.Identity;
        alpha = 1;
        cornerCount = orderCount = callCount = 0;
        sheet = null;
        atlas.tidy();
        beginGroups();
        beginText(moves);
    }

    public void end()
    {
        closeCall();
        endText();
    }

    public void triangles(ReadOnlySpan<Vertex> shape, ReadOnlySpan<ushort> places, Picture? picture = null)
    {
        if (places.Length < 3 || shape.Length < 3 || alpha <= 0)
            return;
        var spot = new Spot(null!, Atlas.white, Vector2.Zero);
        if (picture != null && !find(picture, shape, out spot))
            return;
        // A shape without a picture uses the texture of the shape before it if possible, because both can then be drawn in one call. Every
        // page of the atlas has some white pixels for this.
        use(
            picture != null ? spot.sheet
            : sheet is { holdsWhite: true } ? sheet
            : atlas.first
        );

        reserve(shape.Length, places.Length);
        int first = cornerCount;
        var matrix = toPixels;
        Vector2 low = new(float.MaxValue),
            high = new(float.MinValue);
        uint packed = 0,
            last = 0;
        bool known = false;
        var target = corners.AsSpan(first, shape.Length);
        for (int i = 0; i < shape.Length; i++)
        {
            ref readonly var vertex = ref shape[i];
            var at = Vector2.Transform(vertex.at, matrix);
            low = Vector2.Min(low, at);
            high = Vector2.Max(high, at);
            uint plain = vertex.color.PackedValue;
            if (!known || plain != last)
                (packed, last, known) = (Corner.premultiplied(vertex.color, alpha), plain, true);
            target[i] = new(at, packed, spot.corner + vertex.spot * spot.size);
        }
        // Draws nothing if the shape is outside the visible area. The condition is written so that this is also the case if a coordinate is
        // NaN.
        if (!(low.X < seen.right && high.X > seen.x && low.Y < seen.bottom && high.Y > seen.y))
            return;
        if (isCut(low, high))
        {
            cut(first, shape.Length, places);
            return;
        }
        var into = order.AsSpan(orderCount, places.Length);
        for (int i = 0; i < places.Length; i++)
            into[i] = first + places[i];
        cornerCount += shape.Length;
        orderCount += places.Length;
    }

    void quad(Sheet from, Vector2 at, Vector2 size, uint color, Vector2 spot, Vector2 spotSize)
    {
        if (!(at.X < seen.right && at.X + size.X > seen.x && at.Y < seen.bottom && at.Y + size.Y > seen.y))
            return;
        use(from);
        reserve(4, 6);
        int first = cornerCount;
        corners[first] = new(at, color, spot);
        corners[first + 1] = new(new(at.X + size.X, at.Y), color, new(spot.X + spotSize.X, spot.Y));
        corners[first + 2] = new(at + size, color, spot + spotSize);
        corners[first + 3] = new(new(at.X, at.Y + size.Y), color, new(spot.X, spot.Y + spotSize.Y));
        addQuad(first, at, at + size);
    }

    void addQuad(int first, Vector2 low, Vector2 high)
    {
        if (isCut(low, high))
        {
            cut(first, 4, [0, 1, 2, 0, 2, 3]);
            return;
        }
        order[orderCount] = first;
        order[orderCount + 1] = first + 1;
        order[orderCount + 2] = first + 2;
        order[orderCount + 3] = first;
        order[orderCount + 4] = first + 2;
        order[orderCount + 5] = first + 3;
        cornerCount += 4;
        orderCount += 6;
    }

    void reserve(int more, int places)
    {
        if (cornerCount + more > corners.Length)
            Array.Resize(ref corners, Math.Max(2 * corners.Length, cornerCount + more));
        if (orderCount + places > order.Length)
            Array.Resize(ref order, Math.Max(2 * order.Length, orderCount + places));
    }

    /// <summary>Finds the texture that contains the picture, and the place of the picture on it. Returns false if the picture has not been
    /// loaded yet.</summary>
    bool find(Picture picture, ReadOnlySpan<Vertex> shape, out Spot spot)
    {
        spot = default;
        picture.store?.shown(picture);
        if (picture.sheet is { } own)
        {
            spot = new(own, Vector2.Zero, Vector2.One);
            return true;
        }
        if (picture.spots == null || picture.atlas != atlas || picture.age != atlas.age)
        {
            if (picture.levels == null)
                picture.store?.load(picture);
            if (picture.levels == null)
                return false;
            settle(picture);
            return find(picture, shape, out spot);
        }
        // Chooses the smallest stored size of the picture that is still sharp. For this, compares how long a side of the first triangle is
        // in pixels of the picture and in pixels of the window. Both lengths are squared.
        float taken = ((shape[2].spot - shape[0].spot) * picture.size).LengthSquared();
        float shown = Vector2.TransformNormal(shape[2].at - shape[0].at, toPixels).LengthSquared();
        int level = 0;
        for (float most = 4.4f * shown; taken > most && level < picture.spots.Length - 1; most *= 4)
            level++;
        spot = picture.spots[level];
        return true;
    }

    void settle(Picture picture)
    {
        const int small = 256;
        int wide = picture.width,
            high = picture.height;
        if (wide > small || high > small)
        {
            picture.sheet = new(wide, high) { picture = picture, staleTo = high };
            return;
        }
        List<Spot> spots = [];
        foreach (byte[] level in picture.levels!)
        {
            var (page, x, y) = atlas.take(wide, high)!.Value;
            Atlas.copy(page, x, y, wide, high, level);
            spots.Add(new(page, new Vector2(x, y) / Atlas.side, new Vector2(wide, high) / Atlas.side));
            if (wide <= 8 || high <= 8)
                break;
            (wide, high) = (Picture.half(wide), Picture.half(high));
        }
        picture.spots = [.. spots];
        picture.atlas = atlas;
        picture.age = atlas.age;
    }
}
