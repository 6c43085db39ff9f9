namespace Orvane.App;

/// <summary>The places that can be chosen on the map, as buttons: for keys, and for whoever knows the name better than the way.</summary>
sealed class PlaceButtons : Column
{
    // Beside what was bought.
    const float most = 1170;
    const int across = 5,
        fewest = 3;

    /// <summary>How far the letters of all may shrink before there is one column less.</summary>
    const float readable = .9f;

    // The smaller they are, the more is seen of the map.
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

    /// <summary>Buttons of one region stay side by side. Where there is none, `nowhere` says why.</summary>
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
            // What is left of a row stays empty when it is too short for all of them.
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

    /// <summary>As few rows as the names allow, none much shorter than the others, and letters of one size.</summary>
    (int columns, ControlStyle look, float room) share(IReadOnlyList<string> names)
    {
        float all = (float.IsNaN(width) ? most : width) - padding.wide + places.gap.X,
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
