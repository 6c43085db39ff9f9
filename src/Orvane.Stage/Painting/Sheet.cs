using Microsoft.Xna.Framework.Graphics;

namespace Orvane.Stage;

/// <summary>One texture: what is to be on it, and what the graphics card has of it. Without a window the card's half stays empty.</summary>
class Sheet(int width, int height, byte[]? pixels = null)
{
    public int width { get; } = width;
    public int height { get; } = height;

    /// <summary>Four bytes a pixel, multiplied by their alpha. Null for a sheet that is drawn on.</summary>
    public byte[]? pixels { get; set; } = pixels;

    /// <summary>The picture whose levels the texture gets.</summary>
    public Picture? picture { get; init; }

    public Texture2D? texture { get; set; }

    public virtual bool holdsWhite => false;

    /// <summary>Rows that the texture does not have yet.</summary>
    public int staleFrom { get; set; }
    public int staleTo { get; set; } = pixels == null ? 0 : height;
}
