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
            bool source = isSourceOf(region, side);
            region.setSupplied(source);
            if (source)
                spreading.Push(region);
        }

        while (spreading.TryPop(out var from))
            foreach (var dest in from.neighbours)
            {
                // Do not use isSupplied here: it is true for a supply source of another side, even if this side's supply does not reach it.
                if (dest.pSupplied || !canSupply(from, dest, side, sc))
                    continue;
                dest.setSupplied(true);
                spreading.Push(dest);
            }
    }

    static bool isSourceOf(QV_Region region, QV_NationSide side) =>
        region.isSupplySource && region.canSupply(side) && region.nationSide == side;

    /// <summary>Whether supply gets from a region to its neighbour.</summary>
    public static bool canSupply(QV_Region from, QV_Region dest, QV_NationSide side, ScenarioController sc) =>
        (from.isSupplySource || from.isSupplied()) && leads(from, dest, side, sc);

    /// <summary>Whether supply would get from this neighbour to `dest` if the side took `dest`.</summary>
    public static bool wouldSupply(QV_Region from, QV_Region dest, QV_NationSide side, ScenarioController sc) =>
        from.isSupplied() && !isForeignLand(from, side) && leads(from, dest, side, sc, new(SupplyBarrierType.ForeignLand));

    /// <summary>Whether units that end a move in this region would get no supply there.</summary>
    /// <param name="taken">The regions that will belong to the side after the move.</param>
    public static bool wouldStarve(QV_Region place, IReadOnlySet<QV_Region> taken, QV_NationSide side, ScenarioController sc) =>
        place.domain == DomainType.Land
        && sc.phases.the<ZUN_PhaseSupply>().isActive(sc)
        // Most moves end on supplied land of the side, so the slow search is rarely necessary.
        && !(place.nationSide == side && place.pSupplied)
        // Hidden units in a supply source of another side get supply from it.
        && (taken.Contains(place) || !place.isSupplied())
        && !fed(sc, side, lifted: null, taken).Contains(place);

    /// <summary>Returns the only neighbouring region through which supply would get to this region. Null if there are several, or if supply
    /// would come by sea.</summary>
    /// <param name="taken">The regions that will belong to the side after the move.</param>
    public static QV_Region? onlyFeeder(QV_Region place, IReadOnlySet<QV_Region> taken, QV_NationSide side, ScenarioController sc)
    {
        if (
            place.domain != DomainType.Land
            || place.isSupplySource && place.canSupply(side)
            || !sc.phases.the<ZUN_PhaseSupply>().isActive(sc)
        )
            return null;
        QV_Region? only = null;
        foreach (var from in place.neighbours)
        {
            bool isFed = taken.Contains(from) || from.pSupplied && !isForeignLand(from, side);
            if (!isFed || !leads(from, place, side, sc, lifted: null, taken))
                continue;
            if (only != null)
                return null;
            only = from;
        }
        return only?.domain == DomainType.Land ? only : null;
    }

    /// <param name="lifted">A barrier that is treated as if it did not exist.</param>
    /// <param name="taken">Regions that are treated as if they belonged to the side.</param>
    static bool leads(
        QV_Region from,
        QV_Region dest,
        QV_NationSide side,
        ScenarioController sc,
        SupplyBarrier? lifted = null,
        IReadOnlySet<QV_Region>? taken = null
    )
    {
        if (from.connectionWith(dest) is not { } connection)
            return false;
        if (lifted?.type != SupplyBarrierType.ForeignLand && (isForeign(from) || isForeign(dest)))
            return false;

        var way = lifted?.card is { } card ? connection.locomotionWithout(card) : connection.locomotionType;
        if (!dest.allowSupply && dest.domain != DomainType.Sea)
            return carriesSupply(way, side);
        if (from.domain == dest.domain)
            return true;
        bool isBlockaded(QV_Region sea) =>
            sc.current!.sRule_blockadeStopsSupply && lifted?.type != SupplyBarrierType.Blockade && sea.hasEnemyUnit(side, false);
        return way == LocomotionType.Port
            && (from.domain, dest.domain) switch
            {
                (DomainType.Sea, DomainType.Land) => !isCutFromSea(side, lifted?.card) && dest.hasPort && !isBlockaded(from),
                (DomainType.Land, DomainType.Sea) => from.hasPort && !isBlockaded(dest),
                _ => false,
            };

        bool isForeign(QV_Region region) => isForeignLand(region, side) && taken?.Contains(region) != true;
    }

    static bool isForeignLand(QV_Region region, QV_NationSide side) => region.domain == DomainType.Land && region.nationSide != side;

    // Through terrain that gives no supply, supply needs a road or, for sides that have trains, a railway.
    static bool carriesSupply(LocomotionType way, QV_NationSide side) =>
        way switch
        {
            LocomotionType.Road or LocomotionType.RoadBridge => true,
            LocomotionType.RailRoad or LocomotionType.RailRoadBridge => side.canTakeRailroad,
            _ => false,
        };

    static bool isCutFromSea(QV_NationSide side, QV_Card? lifted)
    {
        foreach (var mod in side.getModificators())
            if (mod.effect == ModificatorEffectType.SideBlockPortSupply && lifted?.getEffect(mod.originObjectId) == null)
                return true;
        return false;
    }
}
