namespace Orvane.App;

/// <summary>Lists the units that were bought and are now on the map.</summary>
sealed class GUIPhaseUnitDelivery : GUIRegionListScene
{
    public GUIPhaseUnitDelivery(GameScene game)
        : base(game)
    {
        var list = new ArrivalList(onRegionEntryClicked);
        foreach (var result in sc.phases.the<ZUN_PhaseUnitDelivery>().deliveryResults ?? [])
            list.show(result);
        window = new Column
        {
            anchor = Anchor.center,
            width = 760,
            padding = new(26, 22, 26, 26),
            gap = 16,
            surface = GameTheme.panel,
            children =
            {
                new PanelHead(list.title, sc.players.current!.nationSide),
                list,
                NextPhaseButton.closing(this, sc).with(Anchor.right).wide(306),
            },
        };
    }

    public override bool isPhaseScene => true;
}
