namespace Orvane.App;

/// The last thing that happened, in one line; the lines before it on a click.
sealed class GameLogStrip : Column
{
    const int most = 60;

    readonly Label last = new() { font = Cuts.caption.sized(15), wrap = true, stretch = Stretch.Width };
    readonly Column lines = new() { gap = 8, stretch = Stretch.Width };
    readonly Node history;
    readonly Control strip;

    public GameLogStrip()
    {
        anchor = Anchor.bottomLeft;
        margin = new(16, 0, 0, 16);
        width = 430;
        gap = 8;
        history = new Node { stretch = Stretch.Width, height = 420, padding = 20, surface = GameTheme.panel, visible = false, children = { new ScrollView(lines) { stretch = Stretch.Both } } };
        strip = new Button
        {
            stretch = Stretch.Width, minHeight = 58, padding = (20, 10), gap = 14, pack = 0, visible = false, clicked = toggle,
            look = GameTheme.button with { normal = GameTheme.panel, hover = GameTheme.panel, pressed = GameTheme.panel, pressShift = default },
            children = { Icons.image("log", 20, Palette.secondary), last }
        };
        children.Add([history, strip]);
    }

    public IEnumerable<string> texts => lines.children.OfType<Label>().Select(line => line.text);

    public void tell(string text)
    {
        strip.visible = true;
        last.text = text;
        lines.children.Insert(0, new Label(text) { font = Cuts.note, wrap = true, stretch = Stretch.Width, color = Palette.secondary });
        if (lines.children.Count > most) lines.children[^1].remove();
    }

    public void toggle() => history.visible = !history.visible && strip.visible;
}
