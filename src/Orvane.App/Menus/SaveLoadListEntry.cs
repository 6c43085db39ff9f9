namespace Orvane.App;

/// <summary>A row in the list of saved games. It shows the name of the save, whose turn it is, and in which turn the war is.</summary>
sealed class SaveLoadListEntry : Choice
{
    static readonly ControlStyle small = GameTheme.button with { height = 38, padding = default };

    /// <param name="original">The installed scenario to which the save belongs. Null when it is not installed.</param>
    public SaveLoadListEntry(SavedGame save, QV_ScenarioModel? original, StoreManager store, QV_NationSide? currentSide, bool loadMode)
    {
        minHeight = 69;
        gap = 14;
        bool loadable = original != null;
        var flag = new FlagFace(SideLooks.of(currentSide)) { size = new(60, 36), alpha = currentSide == null ? 0 : 1 };
        var scenario = save.scenario;
        children.Add([
            flag,
            lines(save.title, original?.longName ?? store.nameOf(scenario.name), Cuts.row, 1.15f),
            lines(
                $"{L.str("General_TurnNumber", scenario.currentTurn)}, {L.str(SharedData.phaseNames[save.phase])}",
                scenario.lastDatePlayed.ToString(L.str("Saves_DateFormat"), System.Globalization.CultureInfo.InvariantCulture),
                Cuts.caption,
                1
            ),
        ]);
        if (warning(scenario, original, store) is var (text, color))
            children.Add(new Node { tipContent = Tooltip.of(text), children = { Icons.image("warning", 24, color) } });
        if (loadMode)
            children.Add(
                new RowButton(this, L.str("Saves_Load"))
                {
                    width = 90,
                    sleeps = !loadable,
                    clicked = () => clicked?.Invoke(),
                }
            );
        children.Add(
            deleteButton = new Button
            {
                name = "delete",
                look = small,
                width = 38,
                children = { Icons.image("delete", 20) },
                clicked = () => deleted?.Invoke(),
                tipContent = Tooltip.of(L.str("Saves_Delete")),
            }
        );
    }

    readonly Button deleteButton;

    public Action? deleted { get; init; }

    /// <summary>Whether this is an automatic save. When players save a war, they cannot choose it, because the game would soon overwrite
    /// it.</summary>
    public bool isTheGames
    {
        init
        {
            if (!value)
                return;
            look = GameTheme.row with { hover = GameTheme.row.normal, text = Palette.disabledText };
            foreach (var part in children)
                if (part != deleteButton)
                    part.alpha *= .55f;
        }
    }

    public bool mayDelete
    {
        init => deleteButton.enabled = value;
    }

    /// <summary>Returns a warning about the save with its colour, or null. The colour for errors means that the save cannot be loaded
    /// because its scenario is missing. The colour for warnings means that it was made with another version, but can still be
    /// loaded.</summary>
    public static (string text, Color color)? warning(QV_ScenarioModel saved, QV_ScenarioModel? original, StoreManager store) =>
        original == null ? (store.aboutMissing(saved.name), Palette.alarm)
        : original.versionNumber != saved.versionNumber ? (L.str("Tooltip_Menu_ScenarioLoad_DifferentVersions"), Palette.warning)
        : saved.saveSystemVersion != SharedData.saveSystemVersion
            ? (L.str("Tooltip_Menu_ScenarioLoad_DifferentSaveVersions"), Palette.warning)
        : null;

    static Column lines(string first, string second, Font font, float weight) =>
        new()
        {
            stretch = Stretch.Width,
            weight = weight,
            children =
            {
                new Label(first)
                {
                    font = font,
                    hasTags = false,
                    stretch = Stretch.Width,
                    overflow = Overflow.Cut,
                },
                new Label(second)
                {
                    font = Cuts.note,
                    color = Palette.secondary,
                    hasTags = false,
                    stretch = Stretch.Width,
                    overflow = Overflow.Cut,
                },
            },
        };
}
