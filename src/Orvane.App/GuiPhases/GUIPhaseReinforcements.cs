namespace Orvane.App;

/// <summary>The screen for reinforcements. They arrive one group after the other, and the player chooses which units come and where they
/// are placed. At the end, a window lists all of them.</summary>
sealed class GUIPhaseReinforcements : GUIRegionListScene
{
    readonly ZUN_PhaseReinforcement phase;
    readonly ArrivalList arrivals;
    readonly PanelHead head;
    readonly ArrivalChoice choice;

    public GUIPhaseReinforcements(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhaseReinforcement>();
        arrivals = new(onRegionEntryClicked);
        head = new("", sc.players.current!.nationSide);
        window = new Column
        {
            anchor = Anchor.center,
            width = 760,
            padding = new(26, 22, 26, 26),
            gap = 16,
            surface = GameTheme.panel,
            visible = false,
            children = { head, arrivals, NextPhaseButton.closing(this, sc).with(Anchor.right).wide(306) },
        };
        choice = new(game.map);
        children.Add(choice);
        // If the player left the war in the middle of this phase, some reinforcements had already arrived. They are listed too.
        list(phase.results);
    }

    public override bool isPhaseScene => true;

    /// <summary>Whether the player is just choosing reinforcements or their place, for which the lower edge of the screen is
    /// needed.</summary>
    public bool isChoosing => choice.visible;

    // The map is dark and locked only behind the list of arrived units. While the player chooses a place on the map, it can be used.
    protected override bool hasDarkFilter => window!.visible;
    protected override bool locksMap => window!.visible;

    public override Task show(IReadOnlyList<GameEvent> happened)
    {
        list(happened.OfType<ReinforcementArrived>());
        // The list opens only when all reinforcements have arrived, because until then the player may have to choose units or places on the
        // map.
        if (happened.Any(one => one is ReinforcementsPlaced))
        {
            window!.visible = true;
            holdMap();
        }
        return Task.CompletedTask;
    }

    void list(IEnumerable<ReinforcementArrived> arrived)
    {
        foreach (var one in arrived)
            arrivals.show(one.result, one.card);
        head.text = arrivals.title;
    }

    public override Task? ask(Question question) =>
        phase.arriving is { } arrival && question is UserSelectionRequest request ? choice.answer(request, arrival) : null;

    public override bool stepBack() => choice.stepBack() || base.stepBack();

    protected override void closed()
    {
        choice.giveUp();
        base.closed();
    }
}
