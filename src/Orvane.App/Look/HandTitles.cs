namespace Orvane.App;

/// <summary>How the titles of a hand are set: all in one size, and with the same room for all of them, so that the pictures
/// below lie at one height.</summary>
/// <param name="room">What the next card leaves free.</param>
sealed record HandTitles(Font font, int lines, float room)
{
    public static readonly Font large = new(23, FontWeight.ExtraBold, FontWidth.Condensed);

    // A little smaller looks better than two lines.
    const float leastShare = .85f,
        most = 19,
        least = 13;

    /// <summary>In one line if they fit, else in two, and in three where more than six cards lie closely.</summary>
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
            // The end of a long word lies under the next card rather than that it breaks.
            if (size <= least)
                return new(
                    font,
                    allowed,
                    MathF.Max(room, titles.SelectMany(title => title.Split(' ')).Max(word => fonts.width(word, font)))
                );
        }
    }

    /// <summary>More than any hand allows where a word alone is too long.</summary>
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
