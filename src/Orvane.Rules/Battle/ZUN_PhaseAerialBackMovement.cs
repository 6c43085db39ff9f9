namespace Orvane.Rules;

/// <summary>Aircraft do not stay in the field: they return to their bases automatically. Those that find no base are lost.</summary>
public class ZUN_PhaseAerialBackMovement : QV_Phase
{
    /// <summary>Which units went to which region in this phase.</summary>
    public Dictionary<QV_Region, QV_UnitStack> movementSummary { get; private set; } = [];

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialBackMovement);
        showNextPhaseButton = false;
        cancelInitScene = true;
        movementSummary = [];
    }

    public override bool canExecute(ScenarioController sc) => flights(sc).Any();

    public override async Task execute(ScenarioController sc)
    {
        var manager = new MovementManager(sc);

        // Aircraft whose last base still accepts them land first. The other aircraft then have to find a base that still has room.
        foreach (
            var (region, units) in flights(sc).OrderByDescending(flight => flight.units.groupByLastHost().All(manager.hostAcceptsStack))
        )
        {
            units.setBombing(false);
            var (helicopters, others) = (units.helicopters(), units.withoutHelicopters());
            helicopters.removeModificators(ModificatorEffectType.ForceReturnToBase, force: true);
            if (!helicopters.isEmpty)
                note(manager.moveToOriginHelicopter(helicopters));
            if (!others.isEmpty)
                note(manager.moveToOrigin(others));
            units.resetMove();
            region.removeDeadUnits();
        }
        await sc.table.show();
    }

    sealed record Flight(QV_Region region, QV_UnitStack units);

    static IEnumerable<Flight> flights(ScenarioController sc) =>
        from region in sc.regions.regions
        where !region.isInBattle
        let isHome = region.domain == DomainType.Land && sc.players.current?.nationSide?.contains(region) == true
        from slot in region.anchorUnitsAllied(sc.players.current?.nationSide)
        where !slot.isHosted
        let aircraft = slot.toStack.withMainMoveDomain(DomainType.Air)
        let units = isHome ? aircraft.unitsReturningToBase : aircraft
        where !units.isEmpty
        select new Flight(region, units);

    void note(Dictionary<QV_Region, QV_UnitStack> gone)
    {
        foreach (var (region, units) in gone)
            if (!movementSummary.TryAdd(region, units))
                movementSummary[region].addUnit(units);
    }

    public override void endExecute(ScenarioController sc) => sc.units.resetVirtualLoads();
}
