namespace Orvane.App;

/// <summary>The places that can be chosen on the map, as buttons: for keys, and for whoever knows the name better than the way.</summary>
sealed class PlaceButtons : Column
{
    readonly Label title = new() { font = Cuts.heading };
    readonly Grid places = new() { gap = new(8, 8), ownWidths = true };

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
            places.add(new Button(name, choose) { chosen = isChosen });
        // Long names need the room of several.
        places.columns = places.children.Any(one => one is Button { text.Length: > 20 }) ? 5 : 7;
        if (places.children.Count == 0)
            places.add(new Label(nowhere) { font = Cuts.caption.sized(16), color = Palette.alarm });
    }
}
