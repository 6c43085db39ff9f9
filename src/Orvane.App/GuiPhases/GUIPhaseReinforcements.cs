namespace Orvane.App;

/// <summary>The rules bring in reinforcements one by one, and ask here which units come and where to. At the end, the window
/// lists all of them with their places.</summary>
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
        // Some units may have arrived before the player left the war in this phase.
        list(phase.results);
    }

    public override bool isPhaseScene => true;

    /// <summary>Whether the player is choosing units or a place, at the lower edge of the screen.</summary>
    public bool isChoosing => choice.visible;

    // While the player chooses a place, the map must stay bright.
    protected override bool hasDarkFilter => window!.visible;
    protected override bool locksMap => false;

    public override Task show(IReadOnlyList<GameEvent> happened)
    {
        list(happened.OfType<ReinforcementArrived>());
        // The list is shown only now, because before this more units may arrive, and a card may ask the player to choose some.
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
