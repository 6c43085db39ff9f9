namespace Orvane.Stage;

/// <summary>A picture in memory or on its way there. Its size is known at once, so that a layout never jumps.</summary>
public sealed class Picture(string name, int width, int height)
{
    /// <summary>Reads the pixels when they are needed. Null for a picture that the program made and keeps.</summary>
    internal PictureStore? store { get; init; }

    public string name { get; } = name;
    public int width { get; } = width;
    public int height { get; } = height;
    public Vector2 size => new(width, height);

    /// <summary>A picture made by the program. Four bytes a pixel: red, green, blue, alpha, not multiplied.</summary>
    public Picture(string name, int width, int height, byte[] pixels)
        : this(name, width, height) => levels = levelsOf(pixels, width, height);

    /// <summary>The last scene that showed it.</summary>
    internal int lastScene { get; set; }

    /// <summary>In full, half, quarter ... size, each pixel multiplied by its alpha: shrunk by the card alone a picture flickers.</summary>
    internal byte[][]? levels { get; set; }

    /// <summary>Small pictures lie on the atlas, one spot for each level.</summary>
    internal Spot[]? spots { get; set; }
    internal Atlas? atlas { get; set; }
    internal int age { get; set; }

    /// <summary>A large picture has a texture of its own.</summary>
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

    /// <summary>It comes again when somebody still paints it.</summary>
    internal void release()
    {
        if (store != null)
            discard();
    }

    /// <summary>The memory is free again. What the program made itself cannot be painted any more.</summary>
    public void discard()
    {
        levels = null;
        spots = null;
        sheet?.texture?.Dispose();
        sheet = null;
    }

    /// <summary>The card holds them now.</summary>
    internal void forgetLevels()
    {
        if (store != null)
            levels = null;
    }
}

/// <summary>Where a picture lies on a sheet, in parts of the sheet.</summary>
readonly record struct Spot(Sheet sheet, Vector2 corner, Vector2 size);
