namespace Orvane.App;

/// <summary>The places that can be chosen on the map, as buttons: for keys, and for whoever knows the name better than the way.</summary>
sealed class PlaceButtons : Column
{
    // Beside what was bought.
    const float most = 1170;

    // The smaller they are, the more is seen of the map.
    static readonly ControlStyle small = GameTheme.button with { padding = (6, 0), height = 38 };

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

    /// <summary>As few rows as possible, and none much shorter than the others.</summary>
    int columnsFor(int count, float widest)
    {
        float room = (float.IsNaN(width) ? most : width) - padding.wide + places.gap.X;
        int columns = Math.Max(1, (int)(room / (widest + places.gap.X))),
            rows = (count + columns - 1) / columns;
        return (count + rows - 1) / rows;
    }

    /// <summary>Where there is none, `nowhere` says why.</summary>
    public void show(string text, IEnumerable<(string name, bool isChosen, Action choose)> offered, string nowhere = "")
    {
        visible = true;
        title.text = text;
        title.visible = text != "";
        places.children.clear();
        foreach (var (name, isChosen, choose) in offered)
            places.add(
                new Button(name, choose)
                {
                    look = small,
                    chosen = isChosen,
                    stretch = Stretch.Width,
                }
            );
        if (places.children.Count == 0)
            places.add(new Label(nowhere) { font = Cuts.caption.sized(16), color = Palette.alarm });
        places.columns = columnsFor(places.children.Count, places.children.Max(one => one.measure(new(most)).X));
    }
}
