namespace Orvane.App;

/// <summary>Asks whether to keep a war that would otherwise be overwritten, and under which name. The answer is that name, an empty text if
/// the war need not be kept, or null when the player cancels.</summary>
sealed class KeepWarBox : Dialog<string>
{
    readonly TextField field;

    /// <param name="goesBack">Whether the player wants to load an older save of the same war. The question is different then.</param>
    public KeepWarBox(SavedGame war, bool goesBack = false)
    {
        string scenario = SavedGames.scenarioOf(war).scenario?.longName ?? war.scenario.name;
        string what =
            war.scenario.match.type == Rules.MatchType.Email ? "KeepTurn"
            : goesBack ? "KeepNow"
            : "KeepWar";
        var keep = new Button(Icons.path("save"), L.str("KeepWar_Keep"), take) { isMain = true, shortcut = Keys.Enter };
        field = new(SavedGames.freeName(L.str("KeepWar_Name", scenario, war.scenario.currentTurn), war.scenario.match), text =>
            keep.enabled = SavedGames.nameOf(text) != ""
        )
        {
            allows = letter => SystemUtil.validateCharForFilesystem(letter) != 0,
            longest = SavedGames.longestName,
            confirmed = _ => keep.click(),
        };
        children.Add(
            new Column
            {
                width = 600,
                padding = 26,
                gap = 16,
                surface = GameTheme.panel,
                children =
                {
                    new Label(L.str(what + "_Title")) { font = Cuts.heading },
                    new Label(L.str(what + "_Text", scenario, war.scenario.currentTurn))
                    {
                        wrap = true,
                        lineHeight = 1.4f,
                        stretch = Stretch.Width,
                    },
                    field,
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 8,
                        children =
                        {
                            new Button(L.str("OptionsMenu_Cancel"), close) { shortcut = Keys.Escape },
                            new Space(),
                            new Button(L.str("KeepWar_Drop"), () => choose("")),
                            keep,
                        },
                    },
                },
            }
        );
    }

    void take()
    {
        if (SavedGames.nameOf(field.text) is { Length: > 0 } name)
            choose(name);
    }
}
