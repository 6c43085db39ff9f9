namespace Orvane.App;

/// <summary>The list of the battles that the player's side has won or lost. A click on a row shows the region on the map. A button in the
/// row opens the full report.</summary>
sealed class GUISummaryBattles : Column
{
    readonly GameScene game;
    readonly Action<QV_Region?> showRegion;

    public GUISummaryBattles(List<StatisticBattle> battles, string nothing, GameScene game, Action<QV_Region?> showRegion)
    {
        (this.game, this.showRegion) = (game, showRegion);
        stretch = Stretch.Both;
        gap = 8;
        children.Add(SummaryLines.list(battles.Select(entryOf), nothing));
    }

    Node entryOf(StatisticBattle battle)
    {
        var (attacker, defender) = (new BattleAccount(battle, BattleRole.Attacker), new BattleAccount(battle, BattleRole.Defender));
        var own = attacker.side == game.sc.players.current?.nationSide ? attacker : defender;
        return new Choice
        {
            look = GameTheme.item with { height = 110, padding = (20, 0), gap = 14 },
            clicked = () => showRegion(battle.region),
            children =
            {
                SummaryLines.place(
                    battle.domain switch
                    {
                        DomainType.Sea => "sea",
                        DomainType.Air => "air",
                        _ => "land",
                    },
                    L.str(battle.region?.name),
                    L.str(battle.region?.terrain?.name)
                ),
                sideOf(attacker),
                sideOf(defender),
                SummaryLines.points(own.points, own.sourcesInWords),
                new Button(Icons.path("info"), L.str("Summary_Details"), () => game.open(new GUIBattleSummary(game, battle)))
                {
                    minWidth = 142,
                },
            },
        };
    }

    static Row sideOf(BattleAccount account) =>
        new()
        {
            width = SummaryLines.side,
            gap = 16,
            children =
            {
                LeaderPortrait.withFate(account, new(86, 86)),
                new Column
                {
                    stretch = Stretch.Width,
                    children =
                    {
                        new Label(L.str(account.leader?.name ?? account.side?.name)) { font = Cuts.row, overflow = Overflow.Shrink },
                        SummaryLines.count("steps", "Summary_StepsLost", account.stepsLost),
                        SummaryLines.count("panic", "Summary_Panics", account.panics),
                    },
                },
            },
        };
}
