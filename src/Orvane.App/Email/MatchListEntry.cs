namespace Orvane.App;

/// <summary>A match in the list of matches by e-mail. It shows whose turn it is, in which turn the match is, and who the opponents
/// are.</summary>
sealed class MatchListEntry : Choice
{
    /// <param name="opponents">The names of the opponents as one text, separated by commas.</param>
    public MatchListEntry(EmailMatch match, StoreManager store, string opponents, bool mayPlay, bool isStranger, bool isUnfolded)
    {
        name = match.name;
        var row = new Row
        {
            stretch = Stretch.Width,
            minHeight = 75,
            gap = 9,
        };
        children.Add(new Column { stretch = Stretch.Width, children = { row, place } });
        var (scenario, original) = (match.latest.scenario, match.original);
        var currentSide = match.sides[match.latest.side];
        row.children.Add([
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
                    text(original?.longName ?? store.nameOf(scenario.name), Cuts.note),
                },
            },
            new Column
            {
                stretch = Stretch.Width,
                weight = 1.1f,
                children = { text(MatchSaveEntry.stateOf(match.latest), Cuts.caption), all(opponents) },
            },
        ]);
        if (SaveLoadListEntry.warning(scenario, original, store) is var (warning, color))
            row.children.Add(new Node { tipContent = Tooltip.of(warning), children = { Icons.image("warning", 24, color) } });
        var unfold = GameTheme.iconButton("down", 38, L.str(isUnfolded ? "Email_Fold" : "Email_Unfold"));
        unfold.name = "unfold";
        unfold.children[0].rotation = isUnfolded ? 180 : 0;
        unfold.clicked = () => onSaveListClicked?.Invoke();
        unfold.undoesItself = true;
        var delete = GameTheme.iconButton("delete", 38, L.str("Saves_Delete"));
        delete.name = "delete";
        delete.clicked = () => deleted?.Invoke();
        row.children.Add([
            new RowButton(
                this,
                L.str(
                    match.latest.isDecided ? "MainMenu_SeeEnd"
                    : mayPlay ? "Email_Play"
                    : isStranger ? "Email_WhichAddress"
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

    readonly Node place = new() { stretch = Stretch.Width };

    /// <summary>A row with advice below the match, for example that the last turn still has to be sent. Null if there is none.</summary>
    public Node? advice
    {
        init
        {
            if (value != null)
                place.add(value);
        }
    }

    public Action? onSaveListClicked { get; init; }
    public Action? deleted { get; init; }

    public static Row advise(string icon, Color color, string text, params Button[] buttons)
    {
        Row advice = new()
        {
            stretch = Stretch.Width,
            gap = 8,
            margin = new(0, 0, 0, 12),
            children =
            {
                Icons.image(icon, 20, color),
                new Label(text)
                {
                    font = Cuts.caption,
                    hasTags = false,
                    stretch = Stretch.Width,
                    wrap = true,
                },
            },
        };
        advice.children.Add(buttons);
        return advice;
    }

    public static Button button(string text, Action clicked) =>
        new(text, clicked) { look = GameTheme.button with { height = 34, padding = (12, 0) } };

    static Node newNotification(bool isNew)
    {
        var mark = MainMenuButton.mark(L.str("Email_New"), isStrong: true);
        mark.visible = isNew;
        return mark;
    }

    /// <summary>Returns a text with the names and addresses of all opponents. A long text is broken into several lines, so that every
    /// address can be read.</summary>
    static Label all(string opponents) =>
        new(opponents)
        {
            font = Cuts.note,
            color = Palette.secondary,
            hasTags = false,
            stretch = Stretch.Width,
            wrap = true,
        };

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
