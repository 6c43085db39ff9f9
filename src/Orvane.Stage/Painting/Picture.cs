namespace Orvane.Stage;

/// <summary>A picture that may not have been loaded yet. Its size is known from the beginning, so that the layout does not change when the
/// picture has been loaded.</summary>
public sealed class Picture(string name, int width, int height)
{
    /// <summary>Where the picture is loaded from when it is needed. Null if the program has made the picture itself. Such pictures are
    /// always kept in memory.</summary>
    internal PictureStore? store { get; init; }

    public string name { get; } = name;
    public int width { get; } = width;
    public int height { get; } = height;
    public Vector2 size => new(width, height);

    /// <summary>Creates a picture from pixels with four bytes each: red, green, blue and alpha. The colours must not be multiplied by
    /// alpha. The picture keeps and changes the array, so do not use it afterwards.</summary>
    public Picture(string name, int width, int height, byte[] pixels)
        : this(name, width, height) => levels = levelsOf(pixels, width, height);

    /// <summary>The number of the scene in which the picture was last visible. It can be released if that was an earlier scene.</summary>
    internal int lastScene { get; set; }

    /// <summary>The pixels of the picture in several sizes: full, half, a quarter and so on. The colours are multiplied by alpha. The
    /// smaller sizes are needed because a large picture would flicker if the graphics card shrank it.</summary>
    internal byte[][]? levels { get; set; }

    /// <summary>The places of the picture in the atlas, one for each of its sizes. Null for a large picture, which has a texture of its
    /// own.</summary>
    internal Spot[]? spots { get; set; }
    internal Atlas? atlas { get; set; }
    internal int age { get; set; }

    /// <summary>The texture of a large picture. Null for small ones, which share the textures of the atlas.</summary>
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

    /// <summary>Frees the memory of a picture that comes from a file. If it is painted again later, it is loaded again. Pictures that the
    /// program has made itself are kept.</summary>
    internal void release()
    {
        if (store != null)
            discard();
    }

    /// <summary>Frees the memory of the picture. If the program has made the picture itself, it cannot be painted after that.</summary>
    public void discard()
    {
        levels = null;
        spots = null;
        sheet?.texture?.Dispose();
        sheet = null;
    }

    /// <summary>Frees the pixels in the main memory, because they have been copied to the graphics card.</summary>
    internal void forgetLevels()
    {
        if (store != null)
            levels = null;
    }
}

/// <summary>The texture that contains a picture, and the place of the picture on it, from (0, 0) to (1, 1).</summary>
readonly record struct Spot(Sheet sheet, Vector2 corner, Vector2 size);
