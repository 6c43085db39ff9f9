namespace Orvane.Stage;

/// <summary>Stores letters and small pictures together on a few large textures. So a whole screen can be drawn with few calls to the
/// graphics card.</summary>
sealed class Atlas
{
    public const int side = 2048;
    const int mostPages = 4,
        gap = 1;

    /// <summary>The place of some white pixels, which every page of the atlas has at its start. Shapes without a picture are drawn with
    /// them.</summary>
    public static readonly Vector2 white = new(2f / side);

    readonly List<Page> pages = [];

    public Atlas()
    {
        var page = new Page();
        // Writes to the whole memory of the page once. Otherwise the system provides this memory only when letters and pictures are stored
        // in it, which delays those frames.
        page.pixels.AsSpan().Clear();
        page.clear();
        pages.Add(page);
    }

    /// <summary>Increases each time the atlas is emptied. All letters and pictures must then be stored again, because their old places are
    /// no longer valid.</summary>
    public int age { get; private set; }

    public Sheet first => pages[0];

    /// <summary>How many new letters may still be drawn in this frame. The number is limited because drawing many new letters would delay
    /// the frame.</summary>
    public int lettersLeft { get; set; }

    /// <summary>Finds a free place for a picture of this size, with some room around it. Returns null if the picture is too large for the
    /// atlas.</summary>
    public (Sheet sheet, int x, int y)? take(int width, int height)
    {
        if (width + 2 * gap > side / 2 || height + 2 * gap > side / 2)
            return null;
        foreach (var page in pages)
            if (page.take(width + 2 * gap, height + 2 * gap) is { } found)
                return (page, found.x + gap, found.y + gap);
        var next = new Page();
        pages.Add(next);
        var (x, y) = next.take(width + 2 * gap, height + 2 * gap)!.Value;
        return (next, x + gap, y + gap);
    }

    /// <summary>Empties the atlas if it has become too large. In a long game with much zooming, it is full of letters that are no longer
    /// needed. Call this only between two frames.</summary>
    public void tidy()
    {
        if (pages.Count <= mostPages)
            return;
        age++;
        pages.RemoveRange(1, pages.Count - 1);
        pages[0].clear();
    }

    /// <summary>Copies a picture to its place in the atlas. Its outermost pixels are repeated around it. Otherwise the graphics card would
    /// mix them with the pixels of neighbouring pictures.</summary>
    public static void copy(Sheet sheet, int x, int y, int width, int height, byte[] pixels)
    {
        for (int row = -gap; row < height + gap; row++)
        {
            int from = Math.Clamp(row, 0, height - 1) * width * 4,
                to = ((y + row) * side + x) * 4;
            Buffer.BlockCopy(pixels, from, sheet.pixels!, to, width * 4);
            Buffer.BlockCopy(pixels, from, sheet.pixels!, to - 4, 4);
            Buffer.BlockCopy(pixels, from + (width - 1) * 4, sheet.pixels!, to + width * 4, 4);
        }
        sheet.staleFrom = Math.Min(sheet.staleFrom, y - gap);
        sheet.staleTo = Math.Max(sheet.staleTo, y + height + gap);
    }

    /// <summary>A large texture. It is divided into shelves, which are rows of different heights. Each shelf is filled from left to
    /// right.</summary>
    sealed class Page : Sheet
    {
        const int whiteSide = 4;

        readonly List<(int y, int height, int x)> shelves = [];
        int bottom;

        public override bool holdsWhite => true;

        public Page()
            : base(side, side, new byte[side * side * 4]) => clear();

        /// <summary>Marks the whole page as free. The old pixels need not be erased, because each new picture overwrites all pixels of its
        /// place.</summary>
        public void clear()
        {
            shelves.Clear();
            for (int y = 0; y < whiteSide; y++)
                pixels!.AsSpan(y * side * 4, whiteSide * 4).Fill(255);
            bottom = whiteSide + 1;
            (staleFrom, staleTo) = (0, whiteSide);
        }

        public (int x, int y)? take(int width, int height)
        {
            int best = -1;
            for (int i = 0; i < shelves.Count; i++)
            {
                var shelf = shelves[i];
                // Does not put a small letter on a shelf that is much higher, because that would waste room.
                if (shelf.height < height || shelf.height > height * 3 / 2 + 4 || shelf.x + width > side)
                    continue;
                if (best < 0 || shelf.height < shelves[best].height)
                    best = i;
            }
            if (best < 0)
            {
                int high = (height + 3) / 4 * 4;
                if (bottom + high > side)
                    return null;
                best = shelves.Count;
                shelves.Add((bottom, high, 0));
                bottom += high;
            }
            var found = shelves[best];
            shelves[best] = found with { x = found.x + width };
            return (found.x, found.y);
        }
    }
}
