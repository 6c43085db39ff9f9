namespace Orvane.Rules;

// Returns units to their base: aircraft after a mission, ships to their port, troops to their ships.
public partial class MovementManager
{
    /// <summary>Sends units back to the structure or transporter that they came from, or to another one, and returns which units went to
    /// which region. Units that came from the same place form a group. If no unit of a group finds a structure or transporter, the whole
    /// group is lost. If only some do, the rest of the group stays where it is.</summary>
    public Dictionary<QV_Region, QV_UnitStack> moveToOrigin(QV_UnitStack? units)
    {
        Dictionary<QV_Region, QV_UnitStack> gone = [];
        if (units == null || sc.regions.regionWith(units[0], true, true) is not { } here)
            return gone;
        foreach (var group in units.groupByLastHost().Reverse())
        {
            var hosts = hostAcceptsStack(group) ? new() { [group.lastHost!] = group } : findNewHosts(group, here);
            if (hosts.Count == 0)
                lose(group, here);
            foreach (var (host, guests) in hosts)
                if (moveInto(host, guests, here) is { } region)
                    note(gone, region, guests);
                else
                    lose(guests, here);
        }
        return gone;
    }

    /// <summary>Returns helicopters to the region that they came from. They go to a structure or transporter instead if the region does not
    /// accept them, or if the structure or transporter that they left last is in that region.</summary>
    public Dictionary<QV_Region, QV_UnitStack> moveToOriginHelicopter(QV_UnitStack? units)
    {
        if (units?.isHelicopterStack() != true)
            return moveToOrigin(units);
        Dictionary<QV_Region, QV_UnitStack> gone = [];
        if (sc.regions.regionWith(units[0], true, true) is not { } here)
            return gone;
        foreach (var group in units.groupByPreviousRegion().Reverse())
        {
            var before = group.previousRegion;
            if (!regionAcceptsHelicopterStack(before, group) || before!.containsHost(group.lastHost, true, false))
            {
                foreach (var (region, guests) in moveToOrigin(group))
                    note(gone, region, guests);
                continue;
            }
            if (before == here)
                continue;
            if (forced().move(group, [here, before]))
                note(gone, before, group);
            else
                lose(group, here);
        }
        return gone;
    }

    MovementManager forced() => new(sc) { forceMove = true, isRetreat = isRetreat };

    void lose(QV_UnitStack units, QV_Region region) => sc.units.killStack(units, UnitDamageCause.CannotMoveToOrigin, region.id);

    static void note(Dictionary<QV_Region, QV_UnitStack> gone, QV_Region region, QV_UnitStack units)
    {
        if (!gone.TryAdd(region, new(units)))
            gone[region].addUnit(units);
    }

    /// <summary>Returns the region of the structure or transporter `host`, or null when the units did not get in.</summary>
    QV_Region? moveInto(QV_CoreModel host, QV_UnitStack guests, QV_Region here)
    {
        var region = host is QV_Structure built ? sc.regions.withStructure(built) : sc.regions.regionWith(host as QV_Unit, true, false);
        if (region == null)
            return null;
        QV_RegionList way = region == here ? [here] : [here, region];
        bool moved = host is QV_Structure structure
            ? forced().move(guests, way, structure)
            : forced().move(guests, way, new QV_UnitStack((QV_Unit)host));
        return moved && guests.insideHost ? region : null;
    }

    public static bool regionAcceptsHelicopterStack(QV_Region? region, QV_UnitStack? stack)
    {
        if (region is not { playable: true, domain: DomainType.Land, isInBattle: false } || stack is null or { isEmpty: true })
            return false;
        var side = GM.nationSides.sideFor(stack);
        if (region.accept(stack, side, testDomain: false) != RegionState.MoveSelectedPass)
            return false;
        if (stack.isHidden())
            return true;
        return (region.nation == null || side?.contains(region.nation) == true) && !region.hasEnemyUnit(side, false);
    }
}
