namespace Orvane.App;

/// <summary>Builds the parts that are the same in the lists of battles and sieges of the summary.</summary>
static class SummaryLines
{
    public const float side = 300;
    const float first = 236,
        won = 110;

    /// <summary>Returns the rows of a list below the titles of its columns. If there are no rows, returns a text that says so.</summary>
    public static Node[] list(IEnumerable<Node> entries, string nothingToTell)
    {
        Node[] rows = [.. entries];
        if (rows.Length == 0)
            return [nothing(nothingToTell)];
        var column = new Column
        {
            gap = 8,
            stretch = Stretch.Width,
            children = { rows },
        };
        return [captions(), new ScrollView(column) { stretch = Stretch.Both }];
    }

    static Row captions() =>
        new()
        {
            padding = (20, 0),
            gap = 14,
            children =
            {
                caption("", first),
                caption("Summary_Attacked", side),
                caption("Summary_Defended", side),
                caption("Summary_ForYou", won),
            },
        };

    static Label caption(string key, float width) =>
        new(key == "" ? "" : L.str(key))
        {
            font = Cuts.caption.sized(16),
            color = Palette.secondary,
            width = width,
        };

    public static Row place(string icon, string name, string note) =>
        new()
        {
            width = first,
            gap = 14,
            children =
            {
                Icons.image(icon, 28),
                new Column
                {
                    stretch = Stretch.Width,
                    children =
                    {
                        new Label(name) { font = Cuts.heading, overflow = Overflow.Shrink },
                        new Label(note)
                        {
                            font = Cuts.caption,
                            color = Palette.secondary,
                            overflow = Overflow.Shrink,
                        },
                    },
                },
            },
        };

    public static Row count(string icon, string key, int number) =>
        new()
        {
            gap = 8,
            children =
            {
                Icons.image(icon, 15, Palette.secondary),
                new Label(L.str(number == 1 ? key + "_One" : key, number)) { font = Cuts.caption, color = Palette.secondary },
            },
        };

    /// <param name="sources">A text for the tooltip, which lists the reasons for the victory points.</param>
    public static Row points(int points, string sources) =>
        new()
        {
            stretch = Stretch.Width,
            tip = sources,
            gap = 8,
            color =
                points > 0 ? Palette.signal
                : points < 0 ? Palette.alarm
                : Palette.secondary,
            children =
            {
                Icons.image("victory-points", 22),
                new Label(Sums.change(points)) { font = Cuts.heading.sized(26) },
            },
        };

    public static Label nothing(string key) =>
        new(L.str(key))
        {
            font = Cuts.caption.sized(17),
            color = Palette.secondary,
            margin = 12,
        };
}
