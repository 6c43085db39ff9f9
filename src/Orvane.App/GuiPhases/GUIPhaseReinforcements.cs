namespace Orvane.App;

/// <summary>The rules bring reinforcements in one by one and ask here who
/// comes and where to. In the end the window lists who stands where.</summary>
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
        // They came before the war was left.
        list(phase.results);
    }

    public override bool isPhaseScene => true;

    /// <summary>It asks who comes or where to, at the lower edge.</summary>
    public bool isChoosing => choice.visible;

    // While a place is chosen the map is the thing to look at.
    protected override bool hasDarkFilter => window!.visible;
    protected override bool locksMap => false;

    public override Task show(IReadOnlyList<GameEvent> happened)
    {
        list(happened.OfType<ReinforcementArrived>());
        // Until then somebody else may come, and a card may ask for units.
        if (happened.Any(one => one is ReinforcementsPlaced))
            window!.visible = true;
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

    protected override void closed()
    {
        choice.giveUp();
        base.closed();
    }
}
