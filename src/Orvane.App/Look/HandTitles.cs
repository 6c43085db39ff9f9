namespace Orvane.App;

/// <summary>The font and the number of lines for the titles of all cards in a hand. They are the same for all cards, so that the pictures
/// below the titles are at the same height.</summary>
/// <param name="room">The width of the part of a title that the next card does not cover.</param>
sealed record HandTitles(Font font, int lines, float room)
{
    public static readonly Font large = new(23, FontWeight.ExtraBold, FontWidth.Condensed);

    // Titles are written on one line if a font that is up to 15 percent smaller makes that possible. That looks better than two lines.
    const float leastShare = .85f,
        most = 19,
        least = 13;

    /// <summary>Chooses the largest font with which all titles fit. One line is best. Otherwise two lines are allowed, or three if there
    /// are more than six cards.</summary>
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
            if (size <= least)
                return new(font, allowed, room);
        }
    }

    /// <summary>Returns this with enough room for each word of one title. A word that is too long even for the smallest font is not broken.
    /// The next card covers its end.</summary>
    public HandTitles whole(string title, ITextMeasure fonts) =>
        this with
        {
            room = MathF.Max(room, title.Split(' ').Max(word => fonts.width(word, font))),
        };

    /// <summary>Returns how many lines the title needs. If a single word is too long for a line, returns `int.MaxValue`.</summary>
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
