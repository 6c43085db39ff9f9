using Microsoft.Xna.Framework.Graphics;

namespace Orvane.Stage;

/// <summary>A texture, with its pixels in the main memory and on the graphics card. Without a window, the pixels exist only in the main
/// memory.</summary>
class Sheet(int width, int height, byte[]? pixels = null)
{
    public int width { get; } = width;
    public int height { get; } = height;

    /// <summary>The pixels of the texture, with four bytes each. Their colours are multiplied by alpha. Null if the texture contains a
    /// single picture, or if the graphics card draws on it.</summary>
    public byte[]? pixels { get; set; } = pixels;

    /// <summary>The picture to which the texture belongs. Null if it contains several pictures.</summary>
    public Picture? picture { get; init; }

    public Texture2D? texture { get; set; }

    public virtual bool holdsWhite => false;

    /// <summary>The first row of pixels that has changed and must still be copied to the graphics card. `staleTo` is the row after the last
    /// one.</summary>
    public int staleFrom { get; set; }
    public int staleTo { get; set; } = pixels == null ? 0 : height;
}
