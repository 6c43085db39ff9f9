using System.Text;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Describes a war in words, turn by turn, so that readers can judge how it was played: the
/// situation of each side, and what it did.</summary>
sealed class Chronicle
{
    const string legend = """
        "Corvin 7 (120/150)" is a leader with 7 regiments, their strength in attack and in defence. Men without a leader attack nobody.
        Behind "|" stand the foreign places next door, with whoever defends them. Strengths leave out ground, rivers and trenches;
        where these help the defender, "like 410" tells how strong he is against an attack from here. Three attacks of four succeed at 3 to 2.
        One army of a side fights a battle, and where a place holds only so many regiments, no more can attack it or pass through.
        A fortress cannot be stormed: two regiments besiege it until a die says that it falls. Most regiments march three steps a turn.
        Troops go aboard at harbours and beaches, and land a turn later. Battles follow after all moves. Aircraft and purchases are left out.
        """;

    readonly StringBuilder text = new();
    string fight = "";

    public void hear(ScenarioController sc, GameEvent happened)
    {
        if (text.Length == 0)
            tellMap(sc);
        if (happened is PlanningBegan planning)
            tellBoard(sc, planning.player.nationSide!);
        else if (happened is BattleBegan { battle: var battle })
            fight =
                $"{battle.attacker.nationSide?.name} {force(battle.attacker.units)} against {battle.defender.nationSide?.name} {force(battle.defender.units)}";
        else if (wordsFor(happened) is { } words)
            text.AppendLine($"  > {words}");
    }

    public string ended(ScenarioController sc, string how) => $"{text}\nTHE END: {how}. {points(sc)}\n";

    void tellMap(ScenarioController sc)
    {
        text.AppendLine(legend).AppendLine("\nTHE MAP");
        foreach (var region in sc.regions.regions)
            text.AppendLine(
                $"{region.name} ({string.Join(", ", traitsOf(sc, region))}): {string.Join(", ", region.neighbours.Select(next => wayTo(next, region)))}"
            );
    }

    static string wayTo(QV_Region next, QV_Region from) =>
        next.name
        + from.connectionWith(next) switch
        {
            { naturalType: NaturalType.BigRiver } => " [great river]",
            { naturalType: NaturalType.Beach } => " [beach]",
            { locomotionType: LocomotionType.Port } => " [harbour]",
            { locomotionType: LocomotionType.RailRoad or LocomotionType.RailRoadBridge } => " [rail]",
            _ => "",
        };

    static IEnumerable<string> traitsOf(ScenarioController sc, QV_Region region)
    {
        yield return region.domain == DomainType.Sea ? "sea" : $"{region.nationSide?.name}";
        if (region.domain == DomainType.Sea)
            yield break;
        if (region == region.nationSide?.mainNation?.capital)
            yield return "capital";
        if (region.structure is { isFortification: true })
            yield return "fortress";
        if (region.hasPort)
            yield return "port";
        if (region.isSupplySource)
            yield return "source of supply";
        if (region.isDifficult)
            yield return $"holds {region.maxCU} regiments";
        if (!region.allowSupply)
            yield return "supplied only by road";
        yield return $"{sc.players.Max(player => region.pointsOfChange(sc.nationSides, player.nationSide, player.nationSide!))} points";
    }

    static string points(ScenarioController sc) =>
        string.Join(", ", sc.players.Select(player => $"{player.name} {player.victoryPoints} of {player.nationSide!.winningScore}"));

    void tellBoard(ScenarioController sc, QV_NationSide side)
    {
        text.AppendLine($"\nTURN {sc.currentTurn}, {side.name}. Points: {points(sc)}");
        foreach (var region in sc.regions.regions.Where(region => region.domain == DomainType.Land))
        {
            var men = troops(region.unitsAllied(side, true));
            string next = string.Join("; ", region.neighbours.Select(one => foreign(sc, one, side, men)).OfType<string>());
            if (!men.isEmpty || region.isAllied(side) && region.neighbours.Any(one => threatens(sc, one, side)))
                text.AppendLine($"  {region.name}{stateOf(region, men, side)}: {force(men)}{(next == "" ? "" : $" | {next}")}");
        }
        foreach (var water in sc.regions.regions.Where(region => region.domain == DomainType.Sea))
            if (ships(water.unitsAllied(side, false)) is { isEmpty: false } fleet)
                text.AppendLine($"  {water.name}: {force(fleet)}");
    }

    static bool threatens(ScenarioController sc, QV_Region region, QV_NationSide side) =>
        region
            .unitsEnemy(side, false)
            .Any(unit =>
                sc.players.with(unit.nation) != null
                && (unit.mainMoveDomain == DomainType.Land || unit.transportedUnits is { isEmpty: false })
            );

    static string stateOf(QV_Region region, QV_UnitStack men, QV_NationSide side) =>
        (
            !ZUN_PhaseSiege.hasSiege(region, false) ? ""
            : side.contains(region.structure!.nation) ? ", besieged"
            : ", besieging"
        ) + (men.Any(unit => !unit.isSupplied()) ? ", cut off" : "");

    static string? foreign(ScenarioController sc, QV_Region region, QV_NationSide side, QV_UnitStack men)
    {
        var enemies = region.unitsEnemy(side, false);
        if (region.domain == DomainType.Sea)
            return ships(enemies) is { isEmpty: false } fleet
                ? $"{region.name} {sc.nationSides.sideFor(fleet)?.name} {force(fleet)}"
                : null;
        var (outside, all) = (troops(enemies), troops(region.unitsEnemy(side, true)));
        if (region.isAllied(side) && outside.isEmpty)
            return null;
        var owner = outside.isEmpty ? region.nationSide : sc.nationSides.sideFor(outside);
        if (owner == null || sc.players.with(owner) == null)
            return null;
        return region.structure is { isFortification: true } fortress && !side.contains(fortress.nation)
            ? $"{region.name} {owner.name} {force(outside)}{onGround(men, region, outside)}, {all.count - outside.count} in the fortress"
            : $"{region.name} {owner.name} {force(all)}{onGround(men, region, all)}";
    }

    static string onGround(QV_UnitStack men, QV_Region region, QV_UnitStack defenders)
    {
        float help = men.isEmpty ? 1 : GroundAdvantage.against(men, region, defenders);
        return help > 1 ? $" like {defenders.powerIndex(BattleRole.Defender) * help:0}" : "";
    }

    static QV_UnitStack troops(QV_UnitStack units) => units.withMainMoveDomain(DomainType.Land);

    static QV_UnitStack ships(QV_UnitStack units) => units.withMainMoveDomain(DomainType.Sea);

    static string force(QV_UnitStack units)
    {
        units = new(units.Where(unit => unit.mainMoveDomain != DomainType.Air && !unit.isGenericLeader));
        if (units.isEmpty)
            return "nobody";
        string leaders = string.Concat(units.Where(unit => unit.isLeader).Select(leader => $"{titleOf(leader)} ")),
            strength = $"({units.powerIndex(BattleRole.Attacker)}/{units.powerIndex(BattleRole.Defender)})";
        int guns = units.Count(unit => unit.isBunker);
        if (units.mainMoveDomain == DomainType.Land)
            return $"{leaders}{units.countFor(UnitCategoryType.Combat)}{(guns > 0 ? $", {guns} immobile" : "")} {strength}";
        int transports = units.Count(unit => unit.isTransport);
        int warships = units.Count(unit => !unit.isLeader) - transports;
        string[] parts = [warships > 0 ? $"{warships} warships {strength}" : "", transports > 0 ? $"{transports} transports" : ""];
        return leaders
            + string.Join(", ", parts.Where(part => part != ""))
            + (units.transportedUnits() is { isEmpty: false } aboard ? $" carrying {force(aboard)}" : "");
    }

    static string titleOf(QV_Unit leader) => leader.leaderRank == LeaderRankType.Monarch ? "King" : leader.name.Split(' ')[^1];

    string? wordsFor(GameEvent happened) =>
        happened switch
        {
            StackMoved { domain: not DomainType.Air, path.Count: > 1 } move =>
                $"{force(move.stack)}: {string.Join(" - ", move.path.Select(region => region.name))}",
            RetreatBegan retreat => $"the beaten fall back to {(retreat.to == retreat.from ? "the fortress" : retreat.to.name)}",
            StackOverran overrun => $"{force(overrun.victims)} overrun in {overrun.region.name}",
            BattleEnded { result: { domain: not DomainType.Air } result } =>
                $"BATTLE of {result.region?.name}, {fight}: {result.winnerSide?.name ?? "nobody"} wins, dead {result.deathCountAttacker}:{result.deathCountDefender}",
            RegionTaken { region.domain: DomainType.Land } taken => $"{taken.by.name} takes {taken.region.name}",
            StructureTaken { structure.isFortification: true } taken => $"the fortress {taken.structure.name} falls to {taken.by.name}",
            UnitKilled { cause: UnitDamageCause.LackOfSupply } starved => $"{starved.unit.name} starves",
            UnitKilled { cause: UnitDamageCause.DisbandPenalty } unpaid => $"{unpaid.unit.name} goes home unpaid",
            UnitKilled { unit.isLeader: true } fallen => $"{fallen.unit.name} falls",
            CardPlayed card => $"{card.player.name} plays the card {card.card.name}",
            _ => null,
        };
}
