namespace Orvane.Rules;

/// <summary>Moves a nation to another side, together with its capital and the land that it holds alone.</summary>
public sealed class NationSideChangeEffect : CardEffect
{
    public NationSideChangeEffect() => possibleTargetTypes = [CardEffectTargetType.Nations];

    public QV_Nation? nation { get; set; }
    public QV_NationSide? targetSide { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        nation = Placeholder.from<QV_Nation>(record, "nationId");
        targetSide = Placeholder.from<QV_NationSide>(record, "targetSideId");
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        targetSide = sc.nationSides.registered(targetSide);
        nation = nation == null ? null : sc.nationSides.nationFor(nation.id);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        nation != null
        && targetSide != null
        && sc.nationSides.sideFor(nation) is { count: > 1 } side
        && side != targetSide
        && !nation.Equals(side.mainNation)
        && nation.capital?.nationSide is { } holder
        && (holder == targetSide || holder == side);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var (nation, target) = (this.nation!, targetSide!);
        if (sc.nationSides.sideFor(nation) is not { } old)
            return null;
        old.removeNation(nation);
        target.addNation(nation);

        List<SideResourcesTension> changes = [];
        var leaving = new QV_UnitStack();
        var capital = nation.capital!;
        bringCapital(sc, capital, leaving, changes);
        var others = sc.regions.toList.FindAll(region => region is { enabled: true, playable: true } && region != capital);
        foreach (var region in others)
            bringRegion(sc, region, old, leaving, changes);
        foreach (var region in others.Where(region => region.nationSide == old))
            keep(region, nation, old);
        foreach (var structure in sc.structures)
            leaving.addUnit(behindWrongWalls(structure, nation, target));
        leaving.addUnit(aboardStrangers(sc));

        var orders = new TeleportOrders(sc, card);
        orders.toCapital(leaving);
        return
        [
            .. pay(sc, changes),
            .. killUnits(sc, orders.rejected),
            .. teleports(orders.made),
            new(
                CardEffectGUIFeedbackType.UpdateRegionSide,
                new List<QV_Region> { capital }
                    .Concat(others)
                    .ToList(),
                this
            ),
        ];
    }

    void bringCapital(ScenarioController sc, QV_Region capital, QV_UnitStack leaving, List<SideResourcesTension> changes)
    {
        if (capital.nationSide == targetSide)
            capital.setNation(nation);
        else
        {
            leaving.addUnit(strangers(capital, targetSide!));
            changes.AddRange(handOver(sc, capital, targetSide!, nation));
        }
        capital.updateNationFlag();
    }

    /// <summary>Gives the region to the nation's new side if the nation holds it alone. Only regions of the old side can change hands. If
    /// units are there that do not belong to the new side, the nation's units leave the region instead.</summary>
    void bringRegion(ScenarioController sc, QV_Region region, QV_NationSide old, QV_UnitStack leaving, List<SideResourcesTension> changes)
    {
        if (region.nationSide != old)
            leaving.addUnit(mixedStacks(region, nation!));
        else if (!strangers(region, targetSide!).isEmpty)
            leaving.addUnit(region.units(true).withNation(nation));
        else if (isHeldAlone(region, nation!, targetSide!))
            changes.AddRange(handOver(sc, region, targetSide!));
    }

    /// <summary>Takes the region away from the nation, because the region stays with the old side. Otherwise beaten armies of the nation
    /// could retreat there, but those of the old side could not.</summary>
    static void keep(QV_Region region, QV_Nation nation, QV_NationSide old)
    {
        // An open town must belong to the owner of the region around it, because it cannot be conquered separately.
        if (region.structure is { isFortification: false } town && nation.Equals(town.nation))
            town.nation = old.mainNation;
        if (!nation.Equals(region.nation))
            return;
        region.setNation(null);
        region.updateNationFlag();
    }

    static QV_UnitStack strangers(QV_Region region, QV_NationSide side) => region.units(true).withoutSide(side)!;

    static bool isHeldAlone(QV_Region region, QV_Nation nation, QV_NationSide side)
    {
        var troops = region.unitsAllied(side, false);
        return troops.isEmpty ? nation.Equals(region.nation) : troops.nations is [var only] && nation.Equals(only);
    }

    /// <summary>Returns the nation's units that share a stack with units of other nations.</summary>
    static QV_UnitStack mixedStacks(QV_Region region, QV_Nation nation) =>
        new(
            region
                .unitsAnchors()
                .Where(slot => slot.stacks.nations.Count > 1)
                .SelectMany(slot => slot.toStack.toUnit())
                .Where(unit => nation.Equals(unit.nation))
        );

    /// <summary>Returns garrisons that are now inside a structure of an enemy.</summary>
    static QV_UnitStack? behindWrongWalls(QV_Structure structure, QV_Nation nation, QV_NationSide side) =>
        nation.Equals(structure.nation) ? structure.toStack.withoutSide(side)
        : side.contains(structure.nation) ? null
        : structure.toStack.withNation(nation);

    // Returns the units that are aboard a ship of another side.
    static IEnumerable<QV_Unit> aboardStrangers(ScenarioController sc) =>
        sc.units.Where(unit =>
            unit.insideTransport
            && unit.hasStatus(UnitStatusType.On_Map)
            && !sc.nationSides.sameSide(unit.nation, unit.lastTransporter?.nation)
        );
}
