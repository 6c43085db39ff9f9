namespace Orvane.App;

/// A match by e-mail: whose turn it is, how far it has come, and against whom.
sealed class MatchListEntry : Choice
{
    /// <param name="opponents">In words.</param>
    public MatchListEntry(EmailMatch match, string scenarioName, string opponents, bool mayPlay, bool isUnfolded)
    {
        name = match.name;
        minHeight = 75;
        gap = 9;
        var (scenario, original) = (match.latest.scenario, match.original);
        var currentSide = match.sides[match.latest.side];
        children.Add([
            new FlagFace(SideLooks.of(currentSide)) { size = new(64, 37), alpha = currentSide == null ? 0 : 1 },
            new Space(7),
            new Column
            {
                stretch = Stretch.Width,
                weight = 1,
                children =
                {
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 10,
                        children = { text(match.name, Cuts.row, match.isNew), newNotification(match.isNew) },
                    },
                    text(scenarioName, Cuts.note),
                },
            },
            new Column
            {
                stretch = Stretch.Width,
                weight = 1.1f,
                children = { text(MatchSaveEntry.stateOf(match.latest), Cuts.caption), text(opponents, Cuts.note) },
            },
        ]);
        if (SaveLoadListEntry.warning(scenario, original) is var (key, color))
            children.Add(new Node { tipContent = Tooltip.of(L.str(key)), children = { Icons.image("warning", 24, color) } });
        var unfold = GameTheme.iconButton("down", 38, L.str(isUnfolded ? "Email_Fold" : "Email_Unfold"));
        unfold.name = "unfold";
        unfold.children[0].rotation = isUnfolded ? 180 : 0;
        unfold.clicked = () => onSaveListClicked?.Invoke();
        var delete = GameTheme.iconButton("delete", 38, L.str("Saves_Delete"));
        delete.name = "delete";
        delete.clicked = () => deleted?.Invoke();
        children.Add([
            new RowButton(
                this,
                L.str(
                    match.latest.isDecided ? "Email_SeeEnd"
                    : mayPlay ? "Email_Play"
                    : "Email_TheirTurn"
                )
            )
            {
                width = 104,
                sleeps = !mayPlay || original == null,
                clicked = () => clicked?.Invoke(),
            },
            unfold,
            delete,
        ]);
    }

    public Action? onSaveListClicked { get; init; }
    public Action? deleted { get; init; }

    static Node newNotification(bool isNew)
    {
        var mark = MainMenuButton.mark(L.str("Email_New"), isStrong: true);
        mark.visible = isNew;
        return mark;
    }

    static Label text(string text, Font font, bool isShort = false) =>
        new(text)
        {
            font = font,
            color = font == Cuts.note ? Palette.secondary : null,
            hasTags = false,
            stretch = isShort ? Stretch.None : Stretch.Width,
            maxWidth = isShort ? 190 : float.PositiveInfinity,
            overflow = Overflow.Cut,
        };
}
