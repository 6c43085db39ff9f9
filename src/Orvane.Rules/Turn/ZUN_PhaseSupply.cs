namespace Orvane.Rules;

/// <summary>The phase that finds out which regions get supply. Units without supply use up a supply unit, or suffer.</summary>
public partial class ZUN_PhaseSupply : QV_Phase
{
    bool settled;

    /// <summary>The units of each region that had no supply, including those that died of it, and the supply units that were used
    /// up.</summary>
    public Dictionary<QV_Region, QV_UnitStack> unsuppliedUnits { get; } = [];

    public bool supplyUnitConsumed { get; private set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Supply);
        showNextPhaseButton = false;
        // The phase has no title, because it is not known in advance whether its screen will open.
        cancelInitScene = true;
        supplyUnitConsumed = settled = false;
        unsuppliedUnits.Clear();
    }

    public override bool initialize(ScenarioController sc)
    {
        updateSupplyState(sc, !settled);
        settled = true; // saved, so that a war loaded here does not use up another supply unit
        cancelInitScene = unsuppliedUnits.Count == 0;
        showNextPhaseButton = cancelInitScene;
        return true;
    }

    public List<QV_Region> unsuppliedRegions() => [.. unsuppliedUnits.Keys];

    public QV_UnitStack? unsuppliedStack(QV_Region region) => unsuppliedUnits.GetValueOrDefault(region);

    /// <summary>Updates which regions have supply for the current side. Does not update whether units have supply, and does nothing in a
    /// war without supply.</summary>
    public void updateRegions(ScenarioController sc) => updateRegions(sc, sc.players.current?.nationSide);

    /// <summary>Updates which regions have supply for this side. Afterwards call the method without `side`, because the game expects the
    /// state for the current side.</summary>
    public void updateRegions(ScenarioController sc, QV_NationSide? side)
    {
        if (isActive(sc))
            traceSupply(sc, side);
    }

    public void updateSupplyState(ScenarioController sc, bool updateUnits)
    {
        if (sc.players.current is not { } player)
            return;
        traceSupply(sc, player.nationSide);
        unsuppliedUnits.Clear();
        foreach (var region in sc.regions.regionsFor(player) ?? new QV_RegionList())
        {
            var shown = updateUnits
                ? updateUnitSupplyState(sc, player, region)
                : region.unitsAllied(player.nationSide, false).withSupplyStatus(false);
            if (!shown.isEmpty)
                unsuppliedUnits[region] = shown;
        }
        if (updateUnits)
            feedThoseInside(sc, player);
    }

    /// <summary>Gives supply to all units inside ships and towns. Otherwise an army that had no supply when it embarked would starve as
    /// soon as it landed elsewhere.</summary>
    static void feedThoseInside(ScenarioController sc, QV_Player player)
    {
        var inside = sc.units.withStatus(UnitStatusType.On_Map).withSide(player.nationSide);
        inside?.removeAll(static unit => !unit.insideHost);
        sc.units.setSupplied(inside, true, sc.currentTurn, 0, null);
    }

    QV_UnitStack updateUnitSupplyState(ScenarioController sc, QV_Player player, QV_Region region)
    {
        var shown = new QV_UnitStack();
        int gracePeriod = sc.current!.turnsSurvivedWithoutSupply;
        foreach (var anchor in region.anchorUnitsAllied(player.nationSide))
        {
            if (anchor.unitCount == 0)
                continue;
            var units = anchor.toStack;
            bool supplied = !units.needsSupply() || region.isSupplied();
            if (!supplied && anchor.stacks.supply()[0] is { } supplyUnit)
            {
                shown.addUnit(supplyUnit);
                sc.units.killUnit(supplyUnit, UnitDamageCause.LackOfSupply, region.id);
                supplyUnitConsumed = supplied = true;
            }
            sc.units.setSupplied(anchor.stacks, supplied, sc.currentTurn, gracePeriod, region);
            shown.addUnit(units.withSupplyStatus(false));
            shown.addUnit(units.deadUnits());
            sc.units.manageDeadLeaders(sc, units.deadUnits().withCategory(UnitCategoryType.Leader), region, region.structure);
        }
        return shown;
    }

    public override void endExecute(ScenarioController sc) => sc.removeDeadUnits();

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (settled)
            record["supplySettled"] = true;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        settled = ParserUtil.getBooleanFromDict(dictionary, "supplySettled", false);
        return base.fromDictionary(dictionary);
    }
}
