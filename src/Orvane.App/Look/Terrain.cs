namespace Orvane.App;

/// <summary>How a kind of terrain looks on the map: one colour, with small drawings such as trees scattered over it.</summary>
sealed record Terrain(Color color, Scatter? drawings)
{
    /// <summary>The width of a pixel in map units while the whole map is visible.</summary>
    public const float pixel = .5f;

    static readonly Color leaf = Palette.hex(0x93A777),
        shade = Palette.hex(0x6E8759),
        trunk = Palette.hex(0x7A7355),
        snow = Palette.hex(0xECE4DC),
        rock = Palette.hex(0xA8A198),
        ridge = Palette.hex(0x6F6A66);
    static readonly Color slope = Palette.hex(0xDACFB2),
        lee = Palette.hex(0xBFB08C),
        hill = Palette.hex(0xA4946F),
        furrow = Palette.hex(0xB9AD74),
        grass = Palette.hex(0xB4B394);

    public static readonly Terrain plain = new(Palette.plain, strewn(44, 14, blades(1), blades(.9f))),
        farmland = new(Palette.farmland, strewn(40, 16, furrows(1), furrows(.85f))),
        forest = new(Palette.forest, strewn(18, 11, tree(1), tree(.8f), tree(1.2f), tree(.9f))),
        hills = new(Palette.hills, strewn(32, 14, mound(1), mound(.8f), mound(1.15f))),
        mountains = new(Palette.mountains, strewn(27, 17, peak(1), peak(.8f), peak(1.1f))),
        shore = new(Palette.sea, null),
        sea = new(Palette.deepSea, null);

    static Scatter strewn(float distance, float margin, params Sketch[] drawings) => new(drawings, distance * pixel, margin * pixel, 7);

    static Sketch drawn(float size, Action<Sketch> draw) =>
        new(pen =>
        {
            pen.place = Matrix3x2.CreateScale(size * pixel);
            draw(pen);
        });

    static Sketch tree(float size) => drawn(size, pen =>
        {
            ReadOnlySpan<(float x, float y, float radius)> crown = [(-4.2f, 1.4f, 4.3f), (4.3f, 1.2f, 4.5f), (.2f, -2.8f, 5.4f)];
            pen.fill(new(-1, 4, 2, 4.6f), trunk);
            foreach (var (x, y, radius) in crown)
                pen.disc(new(x, y), radius, shade);
            foreach (var (x, y, radius) in crown)
                pen.disc(new(x - .9f, y - 1.1f), radius - 1, leaf);
        });

    static Sketch peak(float size) => drawn(size, pen =>
        {
            pen.polygon([new(-17, 11), new(-10, 1), new(0, -13), new(0, 11)], snow);
            pen.polygon([new(0, -13), new(5, -4), new(17, 11), new(4, 11), new(5.5f, 2), new(1, -4)], rock);
            pen.polygon([new(0, -4), new(5.5f, 2), new(4, 11), new(0, 11)], snow);
            pen.stroke([new(-17, 11), new(-10, 1), new(-6, 2), new(0, -13), new(6, -4), new(9, -5), new(17, 11)], 1, ridge);
        });

    static Sketch mound(float size) => drawn(size, pen =>
        {
            rise(pen, new(7, 2), new(9, 8));
            rise(pen, new(-3, 4), new(13, 9));
        });

    /// <summary>Draws a round hill that is darker on one side.</summary>
    static void rise(Sketch pen, Vector2 foot, Vector2 reach)
    {
        const int parts = 12;
        Span<Vector2> back = stackalloc Vector2[parts + 1];
        for (int i = 0; i <= parts; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.PI * (1 + (float)i / parts));
            back[i] = foot + reach * new Vector2(cosine, sine);
        }
        pen.polygon(back, slope);
        pen.polygon([foot + reach * new Vector2(.45f, 0), foot + reach * new Vector2(.42f, -.5f), .. back[7..]], lee);
        pen.stroke(back, 1, hill);
    }

    static Sketch furrows(float size) => drawn(size, pen =>
        {
            for (int i = 0; i < 3; i++)
                pen.line(new(-7 + i, -2 + 3.2f * i), new(6 + i, -5 + 3.2f * i), 1.1f, furrow);
        });

    static Sketch blades(float size) => drawn(size, pen =>
        {
            pen.line(new(-4, -1), new(-2.5f, 3), .9f, grass);
            pen.line(new(0, -3), new(0, 3), .9f, grass);
            pen.line(new(4, -1), new(2.5f, 3), .9f, grass);
        });
}
