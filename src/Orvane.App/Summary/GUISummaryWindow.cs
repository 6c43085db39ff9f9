using MatchType = Orvane.Rules.MatchType;

namespace Orvane.App;

/// <summary>The summary that opens at the beginning of a turn. It shows what has happened since the player's last turn: the state of every
/// side, battles, sieges, losses and cards.</summary>
sealed class GUISummaryWindow : GUIRegionListScene
{
    readonly ZUN_PhaseSummary phase;
    readonly MapStripes stripes;
    readonly Toggle displayOption;
    readonly NextPhaseButton next = new(L.str("Summary_BeginTurn"))
    {
        activateOnReturnKey = true,
        allowAIAutoPass = true,
        minWidth = 306,
    };

    public GUISummaryWindow(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhaseSummary>();
        stripes = new(game.map);
        displayOption = new(L.str(game.seats.isShared ? "Summary_EveryTurnForAll" : "Summary_EveryTurn"));
        displayOption.changed = isOn => sc.userProfile.alwaysDisplaySummary = isOn;
        resume();
        displayOption.visible = sc.current!.match is not { type: not MatchType.Local };
        next.clicked = onNextPhase;
        next.glow(true);
        var overview = new GUISummaryOverview(phase, sc);
        var pages = new Tabs()
            .with(tab("Summary_Victories", phase.numVictories), () =>
                page(new GUISummaryBattles(phase.victories, "Summary_NoVictory", game, onRegionEntryClicked))
            )
            .with(tab("Summary_Defeats", phase.numDefeats), () =>
                page(new GUISummaryBattles(phase.defeats, "Summary_NoDefeat", game, onRegionEntryClicked))
            )
            .with(tab("Summary_Sieges", phase.numSieges), () => page(new GUISummarySieges(phase.sieges, sc, onRegionEntryClicked)))
            .with(tab("Summary_Losses", phase.numCasualties()), () => page(new GUISummaryCasualties(phase, sc)))
            .with(tab("Summary_Cards", phase.numPlayedCards()), () => page(new GUISummaryCards(phase, sc)));
        int[] told = [phase.numVictories, phase.numDefeats, phase.numSieges, phase.numCasualties(), phase.numPlayedCards()];
        // There is no gap between the buttons and the page, so that the button of the open page looks connected with it.
        pages.gap = 0;
        pages.index = Math.Max(Array.FindIndex(told, number => number > 0), 0);
        window = new Column
        {
            anchor = Anchor.center,
            position = new(0, 32),
            size = new(1260, 756),
            padding = new(26, 20, 26, 24),
            gap = 16,
            surface = GameTheme.panel,
            children =
            {
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 16,
                    children =
                    {
                        new Label(L.str(phase.name)) { font = Cuts.title },
                        new Label(L.str("Summary_Since"))
                        {
                            font = Cuts.caption.sized(17),
                            color = Palette.secondary,
                            stretch = Stretch.Width,
                        },
                        overview.tension,
                    },
                },
                overview,
                pages,
                new Row { stretch = Stretch.Width, children = { displayOption, new Space(), next } },
            },
        };
    }

    public override bool isPhaseScene => true;

    /// <summary>Marks the regions that the player has won or lost on the map. They can be seen when the player hides the window.</summary>
    protected override void loaded()
    {
        base.loaded();
        var player = sc.players.current!;
        foreach (var region in phase.wonRegions.GetValueOrDefault(player) ?? new())
            stripes.lay(region, Palette.signal);
        foreach (var region in phase.lostRegions.GetValueOrDefault(player) ?? new())
            stripes.lay(region, Palette.alarm);
    }

    protected override void closed()
    {
        stripes.clear();
        base.closed();
    }

    /// <summary>Updates the switch which says whether the summary is always shown. The player may have changed this setting in the
    /// options.</summary>
    public override void resume() => displayOption.isOn = sc.userProfile.alwaysDisplaySummary;

    static string tab(string key, int count) => $"{L.str(key)}  <size=14>{count}</size>";

    static Node page(Node content) =>
        new()
        {
            stretch = Stretch.Both,
            padding = 12,
            surface = new Framed(Palette.well.faded(.55f), Palette.rowLine),
            children = { content },
        };
}
