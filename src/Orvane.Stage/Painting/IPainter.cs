namespace Orvane.Stage;

/// <summary>The interface through which everything is painted. Some painters draw in the window, others into a picture, and tests can use
/// one that draws nothing. Painters copy their arguments at once, so that the caller can use its arrays again.</summary>
public interface IPainter
{
    /// <summary>Converts the coordinates of the node that is painting to pixels of the window. It is set before each node paints.</summary>
    Matrix3x2 place { get; set; }

    /// <summary>The opacity of everything that is painted, from 0 to 1. Use this only for single shapes. If shapes overlap, use
    /// `beginFade`, because the lower ones would be visible through the upper ones.</summary>
    float alpha { get; set; }

    /// <summary>The part of the window in which something can be visible, in pixels. Anything outside it need not be painted.</summary>
    Rect seen { get; }

    /// <summary>Draws triangles. Each group of three numbers in `order` contains the indexes of the corners of one triangle, clockwise or
    /// anticlockwise. Without a picture, the triangles have the colours of their corners.</summary>
    void triangles(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> order, Picture? picture = null);

    /// <summary>Draws stored triangles. A painter can keep them on the graphics card, which makes drawing them again faster.</summary>
    void mesh(Mesh mesh) => mesh.paint(this);

    /// <summary>Draws a single line of text in one font. `at` is the left end of its baseline. The text has exactly the width that `Fonts`
    /// has measured.</summary>
    void text(string text, Font font, Vector2 at, Color color);

    /// <summary>Cuts off everything outside this area, until `endClip` is called. Clips can be inside other clips, and can be
    /// rotated.</summary>
    void beginClip(Rect area);
    void endClip();

    /// <summary>Makes everything that is painted until `endFade` transparent as a single picture. `alpha` is the opacity of this picture.
    /// `area` must contain all of it, in the coordinates of the painting node.</summary>
    void beginFade(Rect area, float alpha);
    void endFade();
}
