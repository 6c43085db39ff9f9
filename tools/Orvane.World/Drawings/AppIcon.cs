using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>The banner that stands for the game in the window's frame, in the task bar and in folders.</summary>
static class AppIcon
{
    const int headerSize = 40,
        bitmapHeaderSize = 14;

    // From the corner of a window to the largest tile on a desktop.
    static readonly int[] sizes = [16, 20, 24, 32, 40, 48, 64, 128, 256];

    /// <summary>For the program's file under Windows: one drawing for each size, since a shrunk one blurs.</summary>
    public static byte[] forFile() =>
        written(file =>
        {
            // The largest is so large that it is packed.
            byte[][] pictures = [.. sizes.Select(size => size < 256 ? bitmap(size, withMask: true) : packed(size))];
            file.Write((ushort)0);
            file.Write((ushort)1);
            file.Write((ushort)sizes.Length);
            int at = 6 + 16 * sizes.Length;
            for (int i = 0; i < sizes.Length; i++)
            {
                // 0 stands for 256.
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

    /// <summary>For the window. Its system makes it as small as it needs it.</summary>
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

    /// <summary>Rows from below, as these files want them. In the file of icons a mask follows, of which nobody takes notice any more.</summary>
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

    /// <summary>On 16 x 16. Where that is all there is, folds and stripes would only be dirt.</summary>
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
