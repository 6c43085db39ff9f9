namespace Orvane.Rules;

/// <summary>Every living unit is in exactly one place: a slot, a structure, a transporter or a pool. Units aboard move together with their
/// transporter. Dead units stay where they died until they are removed.</summary>
public partial class ScenarioController
{
    /// <summary>Moves the units from wherever they are into the slot, as one new stack.</summary>
    public void place(QV_UnitStack units, RegionAnchorUnit slot)
    {
        var arriving = new QV_UnitStack(units);
        takeAway(arriving);
        slot.addStack(arriving);
    }

    /// <summary>Moves the units into the structure. Returns those that it does not accept; they stay where they were.</summary>
    public QV_UnitStack place(QV_UnitStack units, QV_Structure structure) =>
        placeEach(units, structure.acceptPhysical, accepted => structure.addStack(accepted));

    /// <summary>Moves the units aboard the transporter. Returns those that it cannot carry; they stay where they were.</summary>
    public QV_UnitStack place(QV_UnitStack units, QV_Unit transporter)
    {
        var refused = new QV_UnitStack();
        foreach (var unit in units.toUnit())
        {
            if (!transporter.canTransport(unit))
            {
                refused.addUnit(unit);
                continue;
            }
            takeAway(new QV_UnitStack(unit));
            transporter.addTransportedUnit(unit);
        }
        return refused;
    }

    /// <summary>Takes the units and all units aboard off the map, and restores them to full strength. Those that can be bought go to the
    /// force pool, the others leave the game.</summary>
    public void placeInPool(QV_UnitStack units)
    {
        var leaving = new QV_UnitStack(units);
        takeAway(leaving);
        foreach (var unit in leaving)
        {
            unit.poolStatus = unit.canBeBought ? UnitStatusType.In_Force_Pool : UnitStatusType.Not_Available;
            unit.reset();
            if (unit.transportedUnits is { isEmpty: false } load)
                placeInPool(load);
        }
    }

    /// <summary>Takes units off the map that would be nowhere, because their region, ship or town no longer exists or no longer accepts
    /// them. This happens if the scenario has changed since the war was saved.</summary>
    void placeHomelessInPool(bool hasLostRegions)
    {
        // If the scenario still has all regions, a unit without a place is a mistake in the rules. It must not be hidden by taking the unit
        // off the map.
        if (hasLostRegions)
        {
            var standing = regions.regions.SelectMany(region => region.unitsAnchors()).SelectMany(slot => slot.stacks.toUnit()).ToHashSet();
            foreach (var unit in units.withStatus(UnitStatusType.On_Map).ToList())
                if (!unit.isDead && !unit.insideHost && !standing.Contains(unit))
                    placeInPool(new QV_UnitStack(unit));
        }
        foreach (var unit in units)
            if (
                unit.insideHost
                && (unit.lastHost == null || unit.lastStructure is { } town && !town.contains(unit) && !town.acceptPhysical(unit))
            )
                placeInPool(new QV_UnitStack(unit));
    }

    /// <summary>Takes units of unknown nations off the map, because no player could command them.</summary>
    void removeMasterless() =>
        placeInPool(new QV_UnitStack(units.Where(unit => unit.nation == null && regions.regionWith(unit, true, true) != null)));

    /// <summary>Removes garrisons from the slots outside their towns. In older saves, a garrison that came out to fight may still be in
    /// such a slot although the battle is over. Once other units join that slot, the garrison would permanently be in two places.</summary>
    void callGarrisonsIn()
    {
        foreach (var region in regions.regions)
            if (!region.isInBattle && region.structure is { unitCount: > 0 } town)
                foreach (var slot in region.unitsAnchors())
                    slot.removeStack(town.toStack);
    }

    /// <summary>Takes all dead units off the map. Those who died in a structure or aboard a ship are in no stack any more, so they must be
    /// returned to their pool separately.</summary>
    public void removeDeadUnits()
    {
        foreach (var region in regions.regions)
            region.removeDeadUnits();
        foreach (var unit in units)
            if (unit.isDead)
            {
                unit.updatePoolStatus();
                unit.reset();
            }
    }

    QV_UnitStack placeEach(QV_UnitStack units, Predicate<QV_Unit> accepts, Action<QV_UnitStack> put)
    {
        QV_UnitStack accepted = new(),
            refused = new();
        foreach (var unit in units)
            (accepts(unit) ? accepted : refused).addUnit(unit);
        if (accepted.isEmpty)
            return refused;
        takeAway(accepted);
        put(accepted);
        return refused;
    }

    void takeAway(QV_UnitStack leaving)
    {
        leaving.removeFromHost();
        regions.removeStack(leaving);
    }

    /// <summary>Checks all units of the war, and describes each one that is nowhere or in two places. Returns an empty list if there are no
    /// such units.</summary>
    public List<string> checkPlaces()
    {
        Dictionary<Guid, string> places = [];
        List<string> faults = [];

        void stands(QV_Unit unit, string place)
        {
            if (!ReferenceEquals(units[unit.id], unit))
                faults.Add($"{named(unit)} {place} is not the registered unit");
            else if (!places.TryAdd(unit.id, place))
                faults.Add($"{named(unit)} is {places[unit.id]} and {place}");
            foreach (var carried in unit.transportedUnits ?? new())
                stands(carried, $"aboard {named(unit)}");
        }

        foreach (var region in regions.regions)
        {
            // Leave out garrisons that have come out to fight, because they are still in their structure.
            foreach (var slot in region.unitsAnchors().Where(slot => !slot.insideStructure))
            foreach (var unit in slot.stacks.toUnit())
                stands(unit, $"in {region.name}");
            foreach (var unit in region.structure?.stacks?.toUnit() ?? [])
                stands(unit, $"inside {region.structure!.name}");
        }

        foreach (var unit in units)
        {
            if (unit.isDead)
                continue;
            string? place = places.GetValueOrDefault(unit.id);
            bool onMap = unit.poolStatus == UnitStatusType.On_Map;
            if (onMap && place == null)
                faults.Add($"{named(unit)} is on the map but nowhere");
            if (!onMap && place != null)
                faults.Add($"{named(unit)} is {place} and in the pool");
            if (place != null && unit.insideTransport != place.StartsWith("aboard", StringComparison.Ordinal))
                faults.Add($"{named(unit)} is {place}, but its own record says {(unit.insideTransport ? "aboard" : "not aboard")}");
            if (place != null && unit.insideStructure != place.StartsWith("inside", StringComparison.Ordinal))
                faults.Add($"{named(unit)} is {place}, but its own record says {(unit.insideStructure ? "inside" : "outside")}");
        }
        return faults;
    }

    static string named(QV_Unit unit) => $"{unit.name} ({unit.id})";
}
