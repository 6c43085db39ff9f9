namespace Orvane.Stage;

/// <summary>A picture that is loaded or will be. Its size is known from the start, so that the layout does
/// not jump when the pixels arrive.</summary>
public sealed class Picture(string name, int width, int height)
{
    /// <summary>Loads the pixels when they are needed. Null for a picture that the program has made, which is always kept.</summary>
    internal PictureStore? store { get; init; }

    public string name { get; } = name;
    public int width { get; } = width;
    public int height { get; } = height;
    public Vector2 size => new(width, height);

    /// <summary>Makes a picture from four bytes per pixel: red, green, blue and alpha, with colours not multiplied by
    /// alpha. The array is kept and changed.</summary>
    public Picture(string name, int width, int height, byte[] pixels)
        : this(name, width, height) => levels = levelsOf(pixels, width, height);

    /// <summary>The number of the last scene that showed the picture.</summary>
    internal int lastScene { get; set; }

    /// <summary>The pixels in full, half, quarter size and so on, with colours multiplied by alpha. If the graphics card shrank the
    /// full picture, it would flicker.</summary>
    internal byte[][]? levels { get; set; }

    /// <summary>The places of a small picture on the atlas, one for each level.</summary>
    internal Spot[]? spots { get; set; }
    internal Atlas? atlas { get; set; }
    internal int age { get; set; }

    /// <summary>A large picture has its own texture.</summary>
    internal Sheet? sheet { get; set; }

    internal static byte[][] levelsOf(byte[] plain, int width, int height)
    {
        for (int i = 0; i < plain.Length; i += 4)
        {
            int alpha = plain[i + 3];
            if (alpha == 255)
                continue;
            plain[i] = (byte)(plain[i] * alpha / 255);
            plain[i + 1] = (byte)(plain[i + 1] * alpha / 255);
            plain[i + 2] = (byte)(plain[i + 2] * alpha / 255);
        }
        List<byte[]> all = [plain];
        for (; width > 1 || height > 1; (width, height) = (half(width), half(height)))
            all.Add(halved(all[^1], width, height));
        return [.. all];
    }

    internal static int half(int side) => Math.Max(1, side / 2);

    static byte[] halved(byte[] from, int width, int height)
    {
        int wide = half(width),
            high = half(height);
        byte[] to = new byte[wide * high * 4];
        for (int y = 0; y < high; y++)
        {
            int top = 2 * y * width * 4,
                bottom = Math.Min(2 * y + 1, height - 1) * width * 4;
            for (int x = 0; x < wide; x++)
            {
                int left = 2 * x * 4,
                    right = Math.Min(2 * x + 1, width - 1) * 4,
                    at = (y * wide + x) * 4;
                for (int part = 0; part < 4; part++)
                    to[at + part] = (byte)(
                        (from[top + left + part] + from[top + right + part] + from[bottom + left + part] + from[bottom + right + part] + 2)
                        / 4
                    );
            }
        }
        return to;
    }

    /// <summary>Frees the memory. The picture is loaded again if it is still painted.</summary>
    internal void release()
    {
        if (store != null)
            discard();
    }

    /// <summary>Frees the memory. A picture that the program has made can no longer be painted.</summary>
    public void discard()
    {
        levels = null;
        spots = null;
        sheet?.texture?.Dispose();
        sheet = null;
    }

    /// <summary>Frees the pixels, because the graphics card has them now.</summary>
    internal void forgetLevels()
    {
        if (store != null)
            levels = null;
    }
}

/// <summary>The place of a picture on a sheet, from (0, 0) to (1, 1).</summary>
readonly record struct Spot(Sheet sheet, Vector2 corner, Vector2 size);
