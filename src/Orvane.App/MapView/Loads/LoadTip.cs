namespace Orvane.App;

/// <summary>The text beside the pointer while units are dragged over the map. It names the region under the pointer and explains what would
/// happen if the units were dropped there.</summary>
sealed class LoadTip : Column
{
    readonly Label title = new() { font = Cuts.row },
        reason =
            new()
            {
                font = Cuts.note,
                wrap = true,
                maxWidth = 356,
            };
    readonly Row head;

    public LoadTip()
    {
        gap = 4;
        padding = (10, 8);
        minWidth = 200;
        touchable = false;
        visible = false;
        surface = new Framed(Palette.ink, Palette.paper, 1.5f, 3);
        color = Palette.paper;
        head = new() { gap = 14 };
        children.Add([head, reason]);
    }

    /// <param name="answer">A short text that says in two or three words what would happen.</param>
    /// <param name="tone">The colour of the answer, the icon and the reason. If null, the answer and the icon have the usual colour for
    /// something that is allowed or refused.</param>
    public void show(string title, string? icon, bool refused, string why, string? answer = null, Color? tone = null)
    {
        var hue = tone ?? (refused ? Palette.alarm : Palette.signal);
        reason.color = tone;
        this.title.text = title;
        reason.text = why;
        reason.visible = why != "";
        head.children.clear();
        head.children.Add(this.title);
        if (icon != null)
            head.children.Add(Icons.image(icon, 16, hue));
        if (answer != null)
            head.children.Add(new Label(answer) { font = Cuts.caption, color = hue });
    }
}
