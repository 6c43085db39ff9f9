namespace Orvane.App;

/// <summary>A row in the list of possible opponents for a match by e-mail: the address, and a field for the name if it is still
/// missing.</summary>
sealed class PBEMOpponentListEntry : Choice
{
    public PBEMOpponentListEntry(string address, string opponent, Action<string> named)
    {
        name = address;
        minHeight = 52;
        gap = 12;
        check = Icons.image("confirm", 20, Palette.signal);
        var delete = GameTheme.iconButton("delete", 36, L.str("Saves_Delete"));
        delete.name = "delete";
        delete.clicked = () => deleted?.Invoke();
        children.Add([
            opponent == ""
                ? new TextField("", named)
                {
                    hint = L.str("Email_GiveName"),
                    width = 176,
                    stretch = Stretch.None,
                    longest = 60,
                }
                : new Label(opponent)
                {
                    font = Cuts.row,
                    width = 176,
                    hasTags = false,
                    overflow = Overflow.Cut,
                },
            new Label(address)
            {
                font = Cuts.caption,
                stretch = Stretch.Width,
                hasTags = false,
                overflow = Overflow.Cut,
            },
            check,
            delete,
        ]);
    }

    readonly Image check;

    public Action? deleted { get; init; }

    protected override void paint(IPainter painter)
    {
        check.alpha = chosen ? 1 : 0;
        base.paint(painter);
    }
}
