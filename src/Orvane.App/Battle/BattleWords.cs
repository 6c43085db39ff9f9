namespace Orvane.App;

static class BattleWords
{
    /// <summary>Warns the attacker that the defender wins as long as fortress guns are in the line. Empty if the enemies
    /// have none that the player can see.</summary>
    public static string fortressGuns(QV_UnitStack enemies, ScenarioController sc) =>
        enemies.Any(unit => unit.isBunker && !StackFace.hidesKind(new(unit), sc.nationSides.sideFor(unit.nation), sc))
            ? L.str("Battle_FortressGuns")
            : "";

    /// <summary>Says which side has the stronger shots, and why: ground, crossing, trenches and leaders. Empty if neither has.</summary>
    /// <param name="enemies">The enemies that the player sees. If there are none, or their kind is secret, leaders are left out.</param>
    public static string advantage(QV_Region region, RegionConnection? way, QV_UnitStack own, QV_UnitStack enemies, ScenarioController sc)
    {
        var lead = DefenderAdvantage.of(region, way, own, enemies);
        if (enemies.isEmpty || StackFace.hidesKind(enemies, sc.nationSides.sideFor(enemies), sc))
            lead = lead with { leaders = 0 };
        (string name, int value)[] all =
        [
            (L.str(region.terrain?.name), lead.ground),
            (L.str(LocalTypes.naturalTypeLocaString(way?.naturalType ?? NaturalType.None)), lead.crossing),
            (L.str("Unit_Entrenched_Malus_Title"), lead.trenches),
            (L.str(DefenderAdvantage.leaderOf(own, region) == null ? "Battle_Ahead_NoLeader" : "Battle_Ahead_Leaders"), lead.leaders),
        ];
        int sign = Math.Sign(lead.total);
        return sign == 0
            ? ""
            : L.str(
                sign > 0 ? "Battle_Ahead_Defender" : "Battle_Ahead_Attacker",
                string.Join(
                    ", ",
                    all.Where(one => one.value != 0).Select(one => $"{Sums.inText(one.name)}\u00A0{Sums.added(sign * one.value)}")
                ),
                Math.Abs(lead.total)
            );
    }

    /// <summary>The victory points for taking the region without a fight. Empty when there are none.</summary>
    public static string taken(BattlePrize prize) =>
        prize.land + prize.town is var points && points != 0 ? Icons.withStars(L.str("Worth_Taken", $"★ {Sums.change(points)}")) : "";

    /// <summary>The victory points that a victory is sure to bring and a defeat is sure to cost. Empty when there are none.</summary>
    public static string prize(BattlePrize prize)
    {
        List<string> parts = [];
        add(L.str("Battle_Prize_Land"), prize.land);
        add(L.str("Battle_Prize_Town"), prize.town);
        add(L.str("Battle_Prize_LargeEnemy", BattlePoints.largeArmy), prize.largeEnemy);
        string won = parts.Count == 0 ? "" : L.str("Battle_Prize", string.Join(", ", parts));
        parts.Clear();
        add(L.str("Battle_Prize_LargeEnemy", BattlePoints.largeArmy), -prize.atStake);
        string lost = parts.Count == 0 ? "" : L.str("Battle_Prize_Lost", parts[0]);
        return Icons.withStars($"{won}\n{lost}".Trim());

        void add(string what, int points)
        {
            if (points != 0)
                parts.Add($"{what}\u00A0{Sums.added(points)}");
        }
    }
}
