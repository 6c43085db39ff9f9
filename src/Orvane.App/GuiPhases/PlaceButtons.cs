namespace Orvane.App;

/// <summary>Buttons for all places that can be chosen on the map. They are for players without a mouse, and for players who know the name
/// of a place but not where it is.</summary>
sealed class PlaceButtons : Column
{
    // The width of the screen that remains beside the list of purchases, in stage units.
    const float most = 1170;
    const int across = 5,
        fewest = 3;

    /// <summary>How small the text of the buttons may become so that more of them fit into a row. 1 is the usual size. Below this value,
    /// the rows get fewer buttons instead.</summary>
    const float readable = .9f;

    // The buttons for places are smaller than usual, so that they cover less of the map.
    static readonly ControlStyle small = GameTheme.button with { padding = (10, 0), height = 38 };

    readonly Label title = new() { font = Cuts.heading };
    readonly Grid places = new()
    {
        gap = new(6, 6),
        stretch = Stretch.Width,
        fillWidth = true,
    };

    // Buttons that can get a note are always high enough for two lines, and wide enough for every note in every language.
    const float highWithNote = 46,
        wideWithNote = 150;

    /// <summary>Returns a note for the buttons of this region, or an empty text. The note is a second line in small letters, so the buttons
    /// stay where they are when a note appears. Otherwise a player who raises several units with clicks in the same place would hit another
    /// town.</summary>
    public Func<QV_Region?, string>? note { get; init; }

    public PlaceButtons()
    {
        gap = 10;
        padding = (20, 16);
        surface = GameTheme.panel;
        visible = false;
        children.Add([title, places]);
    }

    /// <summary>Shows a button for each place that can be chosen. Places in the same region are next to each other. If there are none,
    /// shows the text `nowhere`, which gives the reason.</summary>
    public void show(string text, IEnumerable<(string name, QV_Region? region, bool isChosen, Action choose)> offered, string nowhere = "")
    {
        visible = true;
        title.text = text;
        title.visible = text != "";
        places.children.clear();
        var regions = offered.GroupBy(place => place.region).ToList();
        if (regions.Count == 0)
        {
            places.columns = 1;
            places.add(new Label(nowhere) { font = Cuts.caption.sized(16), color = Palette.alarm });
            return;
        }
        var (columns, look, room) = share([.. regions.SelectMany(region => region).Select(place => place.name)]);
        places.columns = columns;
        if (note != null)
            look = look with { height = highWithNote };
        foreach (var region in regions.Select(region => region.ToList()))
        {
            // The buttons for places in the same region should be in the same row. If the current row has too little room for them, the
            // rest of it stays empty.
            int left = columns - places.children.Count % columns;
            if (left < Math.Min(region.Count, columns))
                places.children.Add([.. Enumerable.Range(0, left).Select(_ => new Node())]);
            foreach (var (name, _, isChosen, choose) in region)
            {
                var button = places.add(
                    new Button(name, choose)
                    {
                        look = look,
                        chosen = isChosen,
                        stretch = Stretch.Width,
                    }
                );
                (button.label!.overflow, button.label.align, button.label.maxWidth) = (Overflow.Shrink, Anchor.center, room);
                if (note == null)
                    continue;
                button.minWidth = wideWithNote;
                if (note(region[0].region) is not "" and var line)
                    button.children.Add(withNote(button.label, line));
            }
        }
    }

    static Column withNote(Label name, string note)
    {
        name.anchor = Anchor.top;
        return new()
        {
            gap = -3,
            children =
            {
                name,
                new Label(note)
                {
                    font = Cuts.note.sized(13.5f),
                    lineHeight = 1,
                    anchor = Anchor.top,
                },
            },
        };
    }

    /// <summary>Chooses how many buttons are in a row. There should be few rows of about equal length, and the text of all buttons should
    /// have the same size.</summary>
    (int columns, ControlStyle look, float room) share(IReadOnlyList<string> names)
    {
        float all = (float.IsNaN(width) ? MathF.Min(most, parent!.size.X) : width) - padding.wide + places.gap.X,
            longest = stage == null ? 0 : names.Max(name => stage.fonts.width(name, Cuts.button));
        float room(int columns) => all / columns - places.gap.X - small.padding.wide;

        int columns = Math.Min(across, names.Count);
        while (columns > fewest && room(columns) < longest * readable)
            columns--;
        int rows = (names.Count + columns - 1) / columns;
        columns = (names.Count + rows - 1) / rows;
        float fitting = Math.Clamp(room(columns) / MathF.Max(1, longest), readable, 1);
        return (columns, small with { font = Cuts.button.sized(Cuts.button.size * fitting) }, room(columns));
    }
}
