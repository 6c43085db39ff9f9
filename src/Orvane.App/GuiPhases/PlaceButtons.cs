namespace Orvane.App;

/// <summary>Buttons for the places that can be chosen on the map. They are for the keyboard, and for players who know the name of a
/// place better than its position.</summary>
sealed class PlaceButtons : Column
{
    // The width that remains beside the list of purchases.
    const float most = 1170;
    const int across = 5,
        fewest = 3;

    /// <summary>How small the text of the buttons may become before there is one column less. 1 is its usual size.</summary>
    const float readable = .9f;

    // Small buttons leave more of the map visible.
    static readonly ControlStyle small = GameTheme.button with { padding = (10, 0), height = 38 };

    readonly Label title = new() { font = Cuts.heading };
    readonly Grid places = new()
    {
        gap = new(6, 6),
        stretch = Stretch.Width,
        fillWidth = true,
    };

    public PlaceButtons()
    {
        gap = 10;
        padding = 16;
        surface = GameTheme.panel;
        visible = false;
        children.Add([title, places]);
    }

    /// <summary>Shows a button for each place. Those of one region stay side by side. If there is no
    /// place at all, `nowhere` says why.</summary>
    public void show(string text, IEnumerable<(string name, QV_Region? region, bool isChosen, Action choose)> offered, string nowhere = "")
    {
        visible = true;
        title.text = text;
        title.visible = text != "";
        places.children.clear();
        var regions = offered.GroupBy(place => place.region, place => (place.name, place.isChosen, place.choose)).ToList();
        if (regions.Count == 0)
        {
            places.columns = 1;
            places.add(new Label(nowhere) { font = Cuts.caption.sized(16), color = Palette.alarm });
            return;
        }
        var (columns, look, room) = share([.. regions.SelectMany(region => region).Select(place => place.name)]);
        places.columns = columns;
        foreach (var region in regions.Select(region => region.ToList()))
        {
            // If the buttons of a region do not fit into the rest of a row, it stays empty and they begin in the next one.
            int left = columns - places.children.Count % columns;
            if (left < Math.Min(region.Count, columns))
                places.children.Add([.. Enumerable.Range(0, left).Select(_ => new Node())]);
            foreach (var (name, isChosen, choose) in region)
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
            }
        }
    }

    /// <summary>Chooses the number of columns: as few rows as the names allow, all about equally long, with text of one size.</summary>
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
