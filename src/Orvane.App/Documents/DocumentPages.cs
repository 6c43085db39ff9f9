#pragma warning disable CA1416 // The library runs on every desktop system, and so does this program.
using PDFtoImage;
using SkiaSharp;

namespace Orvane.App;

/// <summary>A PDF file whose pages can be drawn as pictures. Opening the file and drawing a page are both slow, so do them on another
/// thread.</summary>
sealed class DocumentPages
{
    const float widest = 4096;

    readonly byte[] file;

    /// <summary>Opens the PDF file. Throws an exception when it is missing or damaged.</summary>
    public DocumentPages(string path)
    {
        file = File.ReadAllBytes(path);
        try
        {
            sizes = [.. Conversion.GetPageSizes(file).Select(size => new Vector2(size.Width, size.Height))];
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            throw new IOException(problem.Message, problem);
        }
        if (sizes.Count == 0 || sizes.Any(size => size.X <= 0 || size.Y <= 0))
            throw new IOException("The document has no pages.");
    }

    /// <summary>The width and height of each page in points. An inch has 72 points.</summary>
    public IReadOnlyList<Vector2> sizes { get; }

    public Picture print(int page, float width)
    {
        var size = sizes[page];
        // The picture of a very long page is made narrower, because graphics cards limit the size of pictures.
        width = MathF.Min(width, widest * MathF.Min(1, size.X / size.Y));
        using var printed = Conversion.ToImage(file, page: page, options: new(Width: Math.Max(1, (int)width), WithAspectRatio: true));
        using var plain = printed.Copy(SKColorType.Rgba8888);
        return new($"page {page + 1}", plain.Width, plain.Height, plain.Bytes);
    }
}
