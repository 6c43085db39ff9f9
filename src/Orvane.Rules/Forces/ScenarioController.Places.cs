namespace Orvane.Rules;

/// <summary>Every living unit stands in exactly one place: a slot, a structure, a transport or a pool. What a unit carries goes
/// wherever the unit goes. The dead lie where they fell until they are removed.</summary>
public partial class ScenarioController
{
    /// <summary>Takes the units from wherever they are and puts them there as one new stack.</summary>
    public void place(QV_UnitStack units, RegionAnchorUnit slot)
    {
        var arriving = new QV_UnitStack(units);
        takeAway(arriving);
        slot.addStack(arriving);
    }

    /// <summary>Returns the units that the structure did not accept; they stay where they were.</summary>
    public QV_UnitStack place(QV_UnitStack units, QV_Structure structure) =>
        placeEach(units, structure.acceptPhysical, accepted => structure.addStack(accepted));

    /// <summary>Returns the units that the transporter refused; they stay where they were.</summary>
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

    /// <summary>Takes the units off the map, as good as new: to the force pool when they can be bought, else out of the game.</summary>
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

    /// <summary>Whoever was in a region, ship or town that the scenario has lost since the war
    /// was saved would be nowhere, and so would ships whose town is no port any more.</summary>
    void placeHomelessInPool(bool hasLostRegions)
    {
        // Else it would be a slip of the rules, and those must not be hidden.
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

    /// <summary>Units whose nation nobody knows take no part: on the map they would stand about without a master.</summary>
    void removeMasterless() =>
        placeInPool(new QV_UnitStack(units.Where(unit => unit.nation == null && regions.regionWith(unit, true, true) != null)));

    /// <summary>In older saves a garrison may still stand before its town when the battle there has long been called off. Whoever joins it
    /// would pull it apart.</summary>
    void callGarrisonsIn()
    {
        foreach (var region in regions.regions)
            if (!region.isInBattle && region.structure is { unitCount: > 0 } town)
                foreach (var slot in region.unitsAnchors())
                    slot.removeStack(town.toStack);
    }

    /// <summary>Takes all the dead off the map. Those who died in a structure or aboard lie in no stack, and would never come back
    /// to their pool otherwise.</summary>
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

    /// <summary>Looks at the whole game and names every unit that is nowhere, or in two places. Empty when all is well.</summary>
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
            // A garrison that came out to fight still stands in its structure.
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
