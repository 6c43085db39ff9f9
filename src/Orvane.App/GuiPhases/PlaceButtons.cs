namespace Orvane.App;

/// <summary>The places that can be chosen on the map, as buttons: for keys, and for whoever knows the name better than the way.</summary>
sealed class PlaceButtons : Column
{
    // Beside what was bought.
    const float most = 1170;
    const int across = 5;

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
        else
            share();
    }

    /// <summary>As few rows as possible, none much shorter than the others. Long names fit in smaller letters or two lines.</summary>
    void share()
    {
        int count = places.children.Count,
            rows = (count + across - 1) / across;
        places.columns = (count + rows - 1) / rows;
        float room = (float.IsNaN(width) ? most : width) - padding.wide + places.gap.X;
        foreach (var button in places.children.OfType<Button>())
        {
            button.label!.overflow = Overflow.Shrink;
            button.label.align = Anchor.center;
            button.label.maxWidth = room / places.columns - places.gap.X - small.padding.wide;
        }
    }
}
