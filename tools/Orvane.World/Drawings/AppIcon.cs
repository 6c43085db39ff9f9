using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Draws the icon of the game, a banner, for the window, the task bar and folders.</summary>
static class AppIcon
{
    const int headerSize = 40,
        bitmapHeaderSize = 14;

    // The sizes in pixels, from the corner of a window to the largest tile on a desktop.
    static readonly int[] sizes = [16, 20, 24, 32, 40, 48, 64, 128, 256];

    /// <summary>The icon file for the program on Windows. Each size is drawn on its own, because a shrunk picture is blurred.</summary>
    public static byte[] forFile() =>
        written(file =>
        {
            // The largest picture is stored as a PNG, because it would need too much space otherwise.
            byte[][] pictures = [.. sizes.Select(size => size < 256 ? bitmap(size, withMask: true) : packed(size))];
            file.Write((ushort)0);
            file.Write((ushort)1);
            file.Write((ushort)sizes.Length);
            int at = 6 + 16 * sizes.Length;
            for (int i = 0; i < sizes.Length; i++)
            {
                // The byte is 0 for a size of 256.
                file.Write((byte)sizes[i]);
                file.Write((byte)sizes[i]);
                file.Write((ushort)0);
                file.Write((ushort)1);
                file.Write((ushort)32);
                file.Write(pictures[i].Length);
                file.Write(at);
                at += pictures[i].Length;
            }
            foreach (byte[] picture in pictures)
                file.Write(picture);
        });

    /// <summary>The picture for the window. The system shrinks it to the size that it needs.</summary>
    public static byte[] forWindow() =>
        written(file =>
        {
            byte[] picture = bitmap(128, withMask: false);
            file.Write("BM"u8);
            file.Write(bitmapHeaderSize + picture.Length);
            file.Write(0);
            file.Write(bitmapHeaderSize + headerSize);
            file.Write(picture);
        });

    static byte[] written(Action<BinaryWriter> write)
    {
        using MemoryStream stream = new();
        using BinaryWriter file = new(stream);
        write(file);
        return stream.ToArray();
    }

    /// <summary>Writes the rows from the bottom to the top, as both formats demand. In an icon file an empty mask
    /// follows, which no system uses any more.</summary>
    static byte[] bitmap(int size, bool withMask) =>
        written(file =>
        {
            using SKBitmap drawn = draw(size);
            byte[] pixels = drawn.GetPixelSpan().ToArray();
            int maskSize = withMask ? (size + 31) / 32 * 4 * size : 0;
            file.Write(headerSize);
            file.Write(size);
            file.Write(withMask ? 2 * size : size);
            file.Write((ushort)1);
            file.Write((ushort)32);
            file.Write(0);
            file.Write(pixels.Length + maskSize);
            for (int i = 0; i < 4; i++)
                file.Write(0);
            for (int row = size - 1; row >= 0; row--)
                file.Write(pixels, row * size * 4, size * 4);
            file.Write(new byte[maskSize]);
        });

    static byte[] packed(int size)
    {
        using SKBitmap drawn = draw(size);
        using SKData png = drawn.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    static SKBitmap draw(int size)
    {
        using SKBitmap bitmap = new(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Premul));
        using (SKCanvas canvas = new(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(size / 16f);
            paint(canvas, isSmall: size < 32);
        }
        SKBitmap plain = new(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using SKPixmap from = bitmap.PeekPixels();
        from.ReadPixels(plain.Info, plain.GetPixels(), plain.RowBytes);
        return plain;
    }

    /// <summary>Draws the icon on 16 x 16 units. If it is also that small in pixels, folds and stripes are left out,
    /// because they would look like dirt.</summary>
    static void paint(SKCanvas canvas, bool isSmall)
    {
        Side side = Side.velmar;
        using SKPaint ink = Brush.fill(Side.ink),
            cloth = Brush.fill(side.colour),
            fold = Brush.fill(Side.ink.WithAlpha(34)),
            dark = Brush.fill(side.dark);
        canvas.fill(ink, banner(0));
        canvas.Save();
        using (SKPathBuilder shape = new())
        {
            shape.AddPoly(banner(isSmall ? 1 : .5f));
            using SKPath inner = shape.Detach();
            canvas.ClipPath(inner, SKClipOperation.Intersect, true);
        }
        canvas.DrawRect(0, 0, 16, 16, cloth);
        if (isSmall)
            canvas.DrawRect(0, 0, 16, 3, dark);
        else
        {
            canvas.DrawRect(8, 0, 3, 16, fold);
            side.paintHoist(canvas, new(0, 0, 16, 3), .75f);
            canvas.DrawRect(0, 3, 16, .4f, ink);
        }
        canvas.Restore();
        side.paintEmblem(canvas, new(8, 7.5f), isSmall ? 6 : 5.6f);
    }

    static SKPoint[] banner(float rim) =>
        [new(2 + rim, rim), new(14 - rim, rim), new(14 - rim, 16 - 2.2f * rim), new(8, 12.5f - rim), new(2 + rim, 16 - 2.2f * rim)];
}
