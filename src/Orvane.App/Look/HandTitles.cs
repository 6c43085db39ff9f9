namespace Orvane.App;

/// <summary>How the titles of the cards in a hand are set. All have the same font and the same height, so that the
/// pictures below them are in line.</summary>
/// <param name="room">The width that the next card leaves uncovered.</param>
sealed record HandTitles(Font font, int lines, float room)
{
    public static readonly Font large = new(23, FontWeight.ExtraBold, FontWidth.Condensed);

    // One line in a font up to 15 percent smaller looks better than two lines.
    const float leastShare = .85f,
        most = 19,
        least = 13;

    /// <summary>Uses one line if all titles fit, otherwise up to two, or up to three in a hand of more than six cards.</summary>
    public static HandTitles of(IReadOnlyCollection<string> titles, float room, ITextMeasure fonts)
    {
        float share = room / titles.Max(title => fonts.width(title, large));
        if (share >= leastShare)
            return new(large.sized(large.size * MathF.Min(1, share)), 1, room);
        int allowed = titles.Count > 6 ? 3 : 2;
        for (float size = most; ; size -= .5f)
        {
            Font font = new(size, FontWeight.Bold, FontWidth.Condensed);
            int lines = titles.Max(title => linesOf(title, font, room, fonts));
            if (lines <= allowed)
                return new(font, lines, room);
            // Even the smallest font is too large for one of the words. It is not broken: its end is hidden below the next card.
            if (size <= least)
                return new(
                    font,
                    allowed,
                    MathF.Max(room, titles.SelectMany(title => title.Split(' ')).Max(word => fonts.width(word, font)))
                );
        }
    }

    /// <summary>Returns `int.MaxValue` when a single word is wider than the room.</summary>
    static int linesOf(string title, Font font, float room, ITextMeasure fonts)
    {
        int lines = 1;
        string line = "";
        foreach (string word in title.Split(' '))
        {
            if (fonts.width(word, font) > room)
                return int.MaxValue;
            string longer = line == "" ? word : $"{line} {word}";
            if (fonts.width(longer, font) <= room)
                line = longer;
            else
                (line, lines) = (word, lines + 1);
        }
        return lines;
    }
}
