namespace Orvane.App;

static class BattleWords
{
    /// <summary>Returns a warning for the attacker: as long as the enemies have fortress guns, the attack cannot succeed. Empty if the
    /// player sees no such guns.</summary>
    public static string fortressGuns(QV_UnitStack enemies, ScenarioController sc) =>
        enemies.Any(unit => unit.isBunker && !isKindSecret(unit, sc)) ? L.str("Battle_FortressGuns") : "";

    static bool isKindSecret(QV_Unit unit, ScenarioController sc) =>
        StackFace.hidesKind(new(unit), sc.nationSides.sideFor(unit.nation), sc);

    /// <summary>Returns a warning that aircraft from an enemy fortress in the region may join a land battle. Whether there are any is
    /// secret. Empty if there is no enemy fortress with an airfield.</summary>
    public static string aircraftInside(QV_Region region, QV_NationSide? own) =>
        region.structure is { isFortification: true, isAirport: true } town && own?.contains(town.nation) != true
            ? L.str("Battle_AircraftInside", L.str(town.shortName))
            : "";

    /// <summary>Says which side has the stronger shots in the first round, and why.</summary>
    /// <param name="enemies">The enemies that the player sees. If all enemies are hidden in a town, or if it is secret what kind of troops
    /// they are, the text does not compare leaders and kinds of units, and says so. It is then empty if nothing else helps a side
    /// more.</param>
    public static string advantage(QV_Region region, RegionConnection? way, QV_UnitStack own, QV_UnitStack enemies, ScenarioController sc)
    {
        // Enemies of two sides may defend the region together, and only one of them may keep its units secret.
        bool knowsThem = !enemies.isEmpty && !enemies.Any(unit => isKindSecret(unit, sc));
        var lead = DefenderAdvantage.of(region, way, own, enemies, knowsThem);
        if (lead.total == 0 && !knowsThem)
            return "";
        // If no side is stronger, positive numbers favour the defender.
        int sign = lead.total < 0 ? -1 : 1;
        List<string> reasons = [];
        add(L.str(region.terrain?.name), lead.ground);
        if (lead.crossing != 0)
            reasons.Add(L.str("Battle_Ahead_FirstRound", reason(L.str(LocalTypes.naturalTypeLocaString(way!.naturalType)), lead.crossing)));
        add(L.str("Unit_Entrenched_Malus_Title"), lead.trenches);
        add(L.str(DefenderAdvantage.leaderOf(own, region) == null ? "Battle_Ahead_NoLeader" : "Battle_Ahead_Leaders"), lead.leaders);
        add(L.str("Battle_Ahead_Guns"), lead.guns);
        add(L.str("Battle_Ahead_Cavalry"), lead.cavalry);
        add(L.str("Battle_Ahead_Rockets"), lead.missiles);
        add(L.str("Battle_Ahead_Heavy"), lead.heavies);
        if (!knowsThem)
            reasons.Add(L.str("Battle_Ahead_Secret"));
        string key =
            lead.total > 0 ? "Battle_Ahead_Defender"
            : lead.total < 0 ? "Battle_Ahead_Attacker"
            : reasons.Count == 0 ? "Battle_Ahead_Nobody"
            : lead.ofDefender == 0 ? "Battle_Ahead_NobodyFor"
            : "Battle_Ahead_BothChange";
        string text = L.str(key, string.Join(", ", reasons), lead.total == 0 ? Sums.added(lead.ofDefender) : Math.Abs(lead.total));
        return lead.isLimited ? $"{text} {L.str("Battle_Ahead_Limit", SharedData.combatFactorMaxModificator)}" : text;

        string reason(string name, int value) => $"{Sums.inText(name)}\u00A0{Sums.added(sign * value)}";

        void add(string name, int value)
        {
            if (value != 0)
                reasons.Add(reason(name, value));
        }
    }

    /// <summary>Returns a note that the leader of these units is wounded and will not lead them in a battle in the region. Empty if another
    /// leader can do so, or if no leader is wounded.</summary>
    public static string wounded(QV_UnitStack own, QV_Region region) =>
        DefenderAdvantage.leaderOf(own, region) == null && own.leader(domain: region.domain, ignoreWound: true) is { } leader
            ? L.str("Battle_LeaderWounded", L.str(leader.shortName))
            : "";

    /// <summary>Returns a text with the victory points that the player gets for taking the region without a fight. Empty when there are
    /// none.</summary>
    public static string taken(BattlePrize prize) =>
        prize.land + prize.town is var points && points != 0 ? Icons.withStars(L.str("Worth_Taken", $"★ {Sums.change(points)}")) : "";

    /// <summary>Returns a text with the victory points that a victory is sure to bring and a defeat is sure to cost. Empty when there are
    /// none.</summary>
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
