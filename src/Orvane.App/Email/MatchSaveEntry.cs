namespace Orvane.App;

/// <summary>A save of a match by e-mail. These rows appear below a match when the player opens it in the list.</summary>
sealed class MatchSaveEntry : Choice
{
    public MatchSaveEntry(SavedGame save, QV_NationSide? currentSide, bool mayPlay, bool mayDelete)
    {
        name = save.name;
        margin = new(40, 0, 0, 0);
        minHeight = 50;
        gap = 10;
        var delete = GameTheme.iconButton("delete", 36, L.str(mayDelete ? "Saves_Delete" : "Email_KeepNewest"));
        delete.name = "delete";
        delete.enabled = mayDelete;
        delete.clicked = () => deleted?.Invoke();
        children.Add([
            new FlagFace(SideLooks.of(currentSide)) { size = new(40, 24), alpha = currentSide == null ? 0 : 1 },
            new Label(save.title)
            {
                font = Cuts.caption,
                hasTags = false,
                stretch = Stretch.Width,
                overflow = Overflow.Cut,
                margin = new(4, 0, 0, 0),
            },
            new Label(stateOf(save))
            {
                font = Cuts.note,
                color = Palette.secondary,
                width = 162,
                overflow = Overflow.Cut,
            },
            new Label(save.scenario.lastDatePlayed.ToString(L.str("Saves_DateFormat"), System.Globalization.CultureInfo.InvariantCulture))
            {
                font = Cuts.note,
                color = Palette.secondary,
                width = 130,
            },
            new RowButton(this, L.str("Saves_Load"))
            {
                width = 100,
                sleeps = !mayPlay,
                clicked = () => clicked?.Invoke(),
            },
            delete,
        ]);
    }

    public Action? deleted { get; init; }

    public static string stateOf(SavedGame save) =>
        save.isDecided
            ? L.str("Email_Decided")
            : $"{L.str("General_TurnNumber", save.scenario.currentTurn)}, {L.str(SharedData.phaseNames[save.phase])}";
}
