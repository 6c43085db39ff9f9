namespace Orvane.Rules;

public partial class ZUN_PhaseSupply
{
    static void traceSupply(ScenarioController sc, QV_NationSide? side)
    {
        if (side == null)
            return;
        Stack<QV_Region> spreading = [];
        foreach (var region in sc.regions.regions)
        {
            bool source = region.isSupplySource && region.canSupply(side) && region.nationSide == side;
            region.setSupplied(source);
            if (source)
                spreading.Push(region);
        }

        while (spreading.TryPop(out var from))
            foreach (var dest in from.neighbours)
            {
                // Not isSupplied: a source of another side answers yes to that without being reached by ours.
                if (dest.pSupplied || !canSupply(from, dest, side, sc))
                    continue;
                dest.setSupplied(true);
                spreading.Push(dest);
            }
    }

    /// One step of supply, from a supplied region to its neighbour.
    public static bool canSupply(QV_Region from, QV_Region dest, QV_NationSide side, ScenarioController sc)
    {
        if (from.connectionWith(dest) is not { } connection || !(from.isSupplySource || from.isSupplied()))
            return false;
        if (isForeignLand(from, side) || isForeignLand(dest, side))
            return false;

        if (!dest.allowSupply && dest.domain != DomainType.Sea)
            return carriesSupply(connection, side);
        if (from.domain == dest.domain)
            return true;
        return (from.domain, dest.domain) switch
        {
            (DomainType.Sea, DomainType.Land) => !isCutFromSea(side) && passesPort(dest, from, connection, side, sc),
            (DomainType.Land, DomainType.Sea) => passesPort(from, dest, connection, side, sc),
            _ => false,
        };
    }

    static bool isForeignLand(QV_Region region, QV_NationSide side) => region.domain == DomainType.Land && region.nationSide != side;

    // Where the ground feeds nobody, supply needs a road or, for sides that have trains, a railroad.
    static bool carriesSupply(RegionConnection connection, QV_NationSide side) =>
        connection.locomotionType switch
        {
            LocomotionType.Road or LocomotionType.RoadBridge => true,
            LocomotionType.RailRoad or LocomotionType.RailRoadBridge => side.canTakeRailroad,
            _ => false,
        };

    static bool isCutFromSea(QV_NationSide side) => side.getModificators().hasEffect(ModificatorEffectType.SideBlockPortSupply);

    static bool passesPort(QV_Region land, QV_Region sea, RegionConnection connection, QV_NationSide side, ScenarioController sc) =>
        land.hasPort
        && connection.locomotionType == LocomotionType.Port
        && !(sc.current!.sRule_blockadeStopsSupply && sea.hasEnemyUnit(side, false));
}
