namespace Orvane.Stage;

/// <summary>All drawing passes through here: onto the window, into a picture, or onto nothing in a test.
/// What is handed over is copied at once, so callers may use their arrays again.</summary>
public interface IPainter
{
    /// <summary>From the coordinates of whoever paints to pixels. The node tree sets it before each node paints.</summary>
    Matrix3x2 place { get; set; }

    /// <summary>Multiplies the alpha of all that is painted: for single shapes. What overlaps itself fades with beginFade.</summary>
    float alpha { get; set; }

    /// <summary>The pixels that can be reached: the window, or the upright box around the clips in force.</summary>
    Rect seen { get; }

    /// <summary>Three entries of `order` make a triangle, either way round. Without a picture: plain colour.</summary>
    void triangles(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> order, Picture? picture = null);

    /// <summary>Triangles that the painter may keep from one frame to the next.</summary>
    void mesh(Mesh mesh) => mesh.paint(this);

    /// <summary>One line in one font; `at` is where its baseline begins. It
    /// takes exactly the width that Fonts measures, at every scale.</summary>
    void text(string text, Font font, Vector2 at, Color color);

    /// <summary>Clips nest and hold for turned content too.</summary>
    void beginClip(Rect area);
    void endClip();

    /// <summary>Everything until endFade appears as one picture with this
    /// alpha. `area` surrounds it, in the coordinates of `place`.</summary>
    void beginFade(Rect area, float alpha);
    void endFade();
}
