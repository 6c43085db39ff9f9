namespace Orvane.App;

/// <summary>The page of the summary with the sieges in which the player's side was besieged.</summary>
sealed class GUISummarySieges : Column
{
    const float reason = 170;

    public GUISummarySieges(List<StatisticSiege> sieges, ScenarioController sc, Action<QV_Region?> showRegion)
    {
        stretch = Stretch.Both;
        gap = 8;
        var own = sc.players.current?.nationSide;
        children.Add(SummaryLines.list(sieges.Select(siege => entryOf(siege, own, showRegion)), "Summary_NoSiege"));
    }

    static Node entryOf(StatisticSiege siege, QV_NationSide? own, Action<QV_Region?> showRegion) =>
        new Choice
        {
            look = GameTheme.item with { height = 76, padding = (20, 0), gap = 14 },
            clicked = () => showRegion(siege.region),
            children =
            {
                SummaryLines.place(
                    "fortress",
                    L.str(siege.structure?.name),
                    L.str(siege.isSuccess ? "SiegeResult_Succeeded" : "SiegeResult_Failed")
                ),
                sideOf(siege.attacker, siege.isSuccess, siege.deathCountAttacker),
                sideOf(siege.defender, !siege.isSuccess, GUISiegeDetails.unitsLost(siege)),
                SummaryLines.points(pointsOf(siege, own), BattleAccount.inWords(sourcesOf(siege, own))),
                // Says why the siege succeeded or failed. In a computer player's turn, a siege is over so quickly that the besieged player
                // may not have seen this.
                new Label(GUISiegeDetails.reasonOf(siege))
                {
                    font = Cuts.caption,
                    color = Palette.secondary,
                    wrap = true,
                    width = reason,
                },
            },
        };

    public static int pointsOf(StatisticSiege siege, QV_NationSide? side) => sourcesOf(siege, side).Sum(source => source.points);

    static PointSource[] sourcesOf(StatisticSiege siege, QV_NationSide? side)
    {
        bool attacks = siege.attacker == side;
        return
        [
            new("Fights_FromSiege", side == siege.winnerSide ? siege.victoryPointWinner : siege.victoryPointLoser),
            new("Fights_FromTown", (attacks ? siege.atkResourcesTensionChanges : siege.defResourcesTensionChanges).vpChange),
            new("Fights_FromUnits", (attacks ? siege.atkKilledUnitsGains : siege.defKilledUnitsGains).resources.victoryPoints),
        ];
    }

    static Row sideOf(QV_NationSide? side, bool hasWon, int lost) =>
        new()
        {
            width = SummaryLines.side,
            gap = 16,
            children =
            {
                GUIBattleDetails.flag(side, hasWon),
                new Column
                {
                    children =
                    {
                        new Label(L.str(side?.name)) { font = Cuts.row },
                        SummaryLines.count("dead", "Summary_UnitsLost", lost),
                    },
                },
            },
        };
}
