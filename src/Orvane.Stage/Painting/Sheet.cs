using Microsoft.Xna.Framework.Graphics;

namespace Orvane.Stage;

/// <summary>A texture, with its pixels in the main memory and on the graphics card. Without a window there is no graphics card, and only
/// the first copy exists.</summary>
class Sheet(int width, int height, byte[]? pixels = null)
{
    public int width { get; } = width;
    public int height { get; } = height;

    /// <summary>Four bytes per pixel, with colours multiplied by alpha. Null if the sheet shows a single picture or is drawn on.</summary>
    public byte[]? pixels { get; set; } = pixels;

    /// <summary>The single picture on this sheet, if there is one.</summary>
    public Picture? picture { get; init; }

    public Texture2D? texture { get; set; }

    public virtual bool holdsWhite => false;

    /// <summary>The first row of pixels that has changed and must still be copied to the graphics card. `staleTo` is the row after the last
    /// one.</summary>
    public int staleFrom { get; set; }
    public int staleTo { get; set; } = pixels == null ? 0 : height;
}
