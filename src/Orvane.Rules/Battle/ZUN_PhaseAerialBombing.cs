namespace Orvane.Rules;

/// <summary>Bombers attack regions and structures that earn income.</summary>
public class ZUN_PhaseAerialBombing : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialBombing, screen: false);
        showNextPhaseButton = false;
    }

    public override bool canExecute(ScenarioController sc) => bombers(sc).Any();

    sealed record Raid(QV_Region region, QV_UnitStack units);

    static IEnumerable<Raid> bombers(ScenarioController sc) =>
        from region in sc.regions.regions
        where isWorthBombing(region, sc.players.current?.nationSide)
        from slot in region.anchorUnitsAllied(sc.players.current?.nationSide)
        let units = slot.toStack.bombing()
        where !units.isEmpty
        select new Raid(region, units);

    /// <summary>Whether the region or its structure earns income, and the region does not belong to the side.</summary>
    public static bool isWorthBombing(QV_Region region, QV_NationSide? side) =>
        side != null
        && region.playable
        && !side.contains(region)
        && (region.income != 0 || region.structure is { productionIncome: not 0 });

    public override async Task execute(ScenarioController sc)
    {
        foreach (var (region, units) in bombers(sc).ToList())
        {
            bomb(sc, region, units);
            await sc.table.show();
        }
        showNextPhaseButton = true;
        await base.execute(sc);
    }

    static void bomb(ScenarioController sc, QV_Region region, QV_UnitStack units)
    {
        var target = UnitController.dummyStack(region.nation, DomainType.Land, 1);
        var battle = new BattleController(sc, units, target, region, DomainType.Land, isBombing: true);
        battle.setAttackingUnits(units.withCombatDomain(DomainType.Land, true));
        var result = battle.bombing();

        // Removes the bombing order immediately. Otherwise a war that is saved from now on would bomb a second time after loading.
        units.setBombing(false);
        sc.table.tell(new BombsDropped(units, region, result));
        if (result.stepsLostCountDefender > 0)
            region.setBombed(result.stepsLostCountDefender);
        var by = sc.nationSides.sideFor(units)?.id ?? Guid.Empty;
        sc.statistics.addRaid(
            sc.currentTurn,
            sc.players.current,
            new(region.id, by, result.stepsLostCountDefender > 0 ? region.bombedCount : 0, sc.witnesses(region))
        );
    }

    public override void endExecute(ScenarioController sc) => callOff(sc);

    public override void onPassedOver(ScenarioController sc)
    {
        base.onPassedOver(sc);
        callOff(sc);
    }

    /// <summary>Cancels missions that came to nothing: the bombers are over their own land, over a region without income, or back at their
    /// base. The player who gave the order has to be told.</summary>
    static void callOff(ScenarioController sc)
    {
        var idle = sc.units.withSide(sc.players.current?.nationSide)?.bombing() ?? new();
        foreach (var units in idle.GroupBy(unit => sc.regions.regionWith(unit, false, false)))
            sc.table.tell(new BombsKept(new(units), units.Key));
        idle.setBombing(false);
    }
}
