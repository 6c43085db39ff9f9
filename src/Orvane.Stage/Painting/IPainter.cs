namespace Orvane.Stage;

/// <summary>Everything is drawn through this interface: onto the window, into a picture, or nowhere in a test. Arguments are copied at
/// once, so callers may reuse their arrays.</summary>
public interface IPainter
{
    /// <summary>Converts the coordinates of the painting node to pixels. It is set before each node paints.</summary>
    Matrix3x2 place { get; set; }

    /// <summary>Multiplies the alpha of everything that is painted. This suits only single shapes; use
    /// beginFade for shapes that overlap.</summary>
    float alpha { get; set; }

    /// <summary>The pixels that can be reached: the window, or the upright rectangle around the current clips.</summary>
    Rect seen { get; }

    /// <summary>Draws triangles. Three entries of `order` make one, clockwise or not. Without a picture they have a plain colour.</summary>
    void triangles(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> order, Picture? picture = null);

    /// <summary>Draws triangles that the painter may keep from one frame to the next.</summary>
    void mesh(Mesh mesh) => mesh.paint(this);

    /// <summary>Draws one line in one font. `at` is the start of its baseline. The text is exactly as wide as
    /// Fonts measures, at every scale.</summary>
    void text(string text, Font font, Vector2 at, Color color);

    /// <summary>Makes everything until endClip visible only inside the area. Clips may be inside each other, and may be rotated.</summary>
    void beginClip(Rect area);
    void endClip();

    /// <summary>Makes everything until endFade appear as one picture with this alpha.
    /// `area` must surround it, in the coordinates of `place`.</summary>
    void beginFade(Rect area, float alpha);
    void endFade();
}
