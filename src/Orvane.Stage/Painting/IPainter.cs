namespace Orvane.Stage;

/// All drawing passes through here: onto the window, into a picture, or onto nothing in a test.
/// What is handed over is copied at once, so callers may use their arrays again.
public interface IPainter
{
    /// From the coordinates of whoever paints to pixels. The node tree sets it before each node paints.
    Matrix3x2 place { get; set; }

    /// Multiplies the alpha of all that is painted: for single shapes. What overlaps itself fades with beginFade.
    float alpha { get; set; }

    /// The pixels that can be reached: the window, or the upright box around the clips in force.
    Rect seen { get; }

    /// Three entries of `order` make a triangle, either way round. Without a picture: plain colour.
    void triangles(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> order, Picture? picture = null);

    /// Triangles that the painter may keep from one frame to the next.
    void mesh(Mesh mesh) => mesh.paint(this);

    /// One line in one font; `at` is where its baseline begins. It takes exactly the width that Fonts measures, at every scale.
    void text(string text, Font font, Vector2 at, Color color);

    /// Clips nest and hold for turned content too.
    void beginClip(Rect area);
    void endClip();

    /// Everything until endFade appears as one picture with this alpha. `area` surrounds it, in the coordinates of `place`.
    void beginFade(Rect area, float alpha);
    void endFade();
}
