using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Checks a war more often than after each phase: whatever human players do, no unit may die without a
/// battle or vanish without a reason.</summary>
sealed class OddWatch(ScenarioController sc)
{
    const int notesKept = 25;

    readonly Queue<string> notes = [];
    readonly List<string> faults = [];
    readonly Dictionary<QV_Unit, UnitDamageCause> fallen = [];

    /// <summary>The regions with a battle or a siege in this turn, and those whose defenders were overrun.</summary>
    readonly HashSet<QV_Region> foughtFor = [];
    Dictionary<QV_Unit, QV_Region> standing = [];
    bool isOverrun,
        isByCard;

    public static string named(QV_UnitStack units) => string.Join(", ", units.Select(unit => unit.name));

    public void note(string what)
    {
        notes.Enqueue($"{sc.currentTurn}, {sc.phases.currentPhaseType}: {sc.players.current?.name} {what}");
        if (notes.Count > notesKept)
            notes.Dequeue();
    }

    /// <summary>Notes the regions whose defenders this march will overrun, as the map has announced. A garrison then falls with its town.</summary>
    public void foresee(MovementUnitView path)
    {
        for (int i = 1; i < path.count; i++)
            if (path.state(i) == RegionState.MoveSelectedCrush)
                foughtFor.Add(path[i]!);
    }

    public void blame(IEnumerable<string> what)
    {
        foreach (string fault in what)
            faults.Add($"{fault}\n    {string.Join("\n    ", notes)}");
    }

    /// <summary>Returns the faults found since the last call.</summary>
    public IEnumerable<string> broken(PhaseEnded ended)
    {
        look();
        if (ended.phase is ZUN_PhaseEndTurn)
        {
            blame(armiesBeforeOpenTowns(ended.player.nationSide!));
            foughtFor.Clear();
        }
        isByCard = false;
        string[] now = [.. faults];
        faults.Clear();
        return now;
    }

    public void see(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
            see(one);
        if (sc.phases.current is not ZUN_PhaseBattle)
            look();
        isOverrun = false;
    }

    void see(GameEvent happened)
    {
        switch (happened)
        {
            case UnitKilled dead:
                fallen[dead.unit] = dead.cause;
                note($"sees {dead.unit.name} die by {dead.cause}");
                break;
            case CardPlayed played:
                isByCard = true;
                note($"sees the card {played.card.name}");
                break;
            case EffectShown:
                isByCard = true;
                break;
            case StackOverran:
                isOverrun = true;
                break;
            case RegionTaken taken:
                note($"sees {taken.by.name} take {taken.region.name}");
                break;
            case RegionInBattleChanged mark:
                note($"sees {(mark.inBattle ? "a battle begin" : "the battle end")} in {mark.region.name}");
                break;
            case SiegeBegan { siege.region: { } place }:
                foughtFor.Add(place);
                break;
            case BattleBegan { battle: var battle }:
                foughtFor.Add(battle.region!);
                blame(battle.domain == DomainType.Land ? idleDefenders(battle) : []);
                break;
            case StackMoved { domain: DomainType.Land, path.Count: > 2 } march when !march.stack.isHidden():
                blame(armiesPassed(march));
                break;
        }
    }

    IEnumerable<string> armiesPassed(StackMoved march) =>
        from region in march.path.Skip(1).SkipLast(1)
        let army = region.unitsEnemy(sc.nationSides.sideFor(march.stack), false).withoutHidden().withoutDead()
        where army.withMainMoveDomain(DomainType.Land).countFor(UnitCategoryType.Combat) > 0
        select $"{named(march.stack)} walked past {named(army)} in {region.name}";

    IEnumerable<string> idleDefenders(BattleController battle) =>
        from unit in battle.region!.whoComesOut()
        where unit.isCombat && !battle.attacker.units.contains(unit) && !battle.defender.units.contains(unit)
        select $"{unit.name} stays in {battle.region.name} while others fight for it";

    IEnumerable<string> armiesBeforeOpenTowns(QV_NationSide side) =>
        from region in sc.regions.regions
        where region.structure is { isFortification: false } town && !side.contains(town.nation)
        let army = region.unitsAllied(side, false).withoutHidden().withMainMoveDomain(DomainType.Land)
        where army.countFor(UnitCategoryType.Combat) > 0
        select $"{named(army)} stand before the open town of {region.name}, and nobody fights";

    /// <summary>Finds units that have died or disappeared since the last call, and checks the reason.</summary>
    public void look()
    {
        Dictionary<QV_Unit, QV_Region> now = new(standing.Count);
        foreach (var region in sc.regions.regions)
        {
            if (!region.isInBattle && region.unitsAnchors().Exists(slot => slot.insideStructure))
                blame([$"a garrison stands before {region.name}, where nobody fights"]);
            foreach (var unit in region.units(true))
            {
                now.TryAdd(unit, region);
                foreach (var passenger in unit.transportedUnits ?? new())
                    now.TryAdd(passenger, region);
            }
        }
        foreach (var (unit, region) in standing)
            if (!now.ContainsKey(unit) || unit.isDead)
                blame(endOf(unit, region));
        standing = now.Where(one => !one.Key.isDead).ToDictionary();
        fallen.Clear();
    }

    IEnumerable<string> endOf(QV_Unit unit, QV_Region region)
    {
        if (!fallen.TryGetValue(unit, out var cause) && !isByCard)
            yield return $"{unit.name} has vanished from {region.name}";
        bool couldFight = unit is { isCombat: true, mainMoveDomain: DomainType.Land, isMoveLocked: false };
        if (cause == UnitDamageCause.StructureOwnerChange && couldFight && !isOverrun && !foughtFor.Contains(region))
            yield return $"{unit.name} fell with {region.name}, where nobody fought";
    }
}
