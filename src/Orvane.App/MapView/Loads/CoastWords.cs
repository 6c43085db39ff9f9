using static Orvane.Rules.RegionState;

namespace Orvane.App;

/// <summary>Explains why units cannot land on a coast, board a ship there or enter a port. Some coasts can be reached only from certain
/// seas, which is hard to see on the map.</summary>
static class CoastWords
{
    /// <summary>Returns a text that says why the units cannot cross the coast. Null if something else prevents the move.</summary>
    public static string? of(MovementManager plan, QV_Region goal)
    {
        if (closedPort(plan, goal) is { } closed)
            return closed;
        if (plan.path is not { count: > 1 } path || (path.previousValid(path.count - 1) ?? path.firstItem) is not { } from)
            return null;
        if (from.domain == goal.domain || !isOfTheCoast(plan.state))
            return null;
        return plan.moveDomain == DomainType.Sea ? ofPort(plan, from.domain == DomainType.Land ? from : goal, path.firstItem == from)
            // The player may have drawn the path through other regions, but what counts is whether the units can board where they are.
            : goal.domain == DomainType.Sea
                ? ofBoarding(plan, opens(path.firstItem!, goal, alsoBeaches: true) ? path.firstItem! : from, goal)
            : null;
    }

    /// <summary>Returns why no ship of the side can enter a port there, from whatever sea it comes. Null when the port is open to it.</summary>
    static string? closedPort(MovementManager plan, QV_Region goal)
    {
        if (
            plan.moveDomain != DomainType.Sea
            || goal.domain != DomainType.Land
            || plan.state is not (MoveSelectedInvalidDomain or MoveUnitNotAccepted)
            || plan.cardAgainst(goal) != null
            || GM.nationSides.sideFor(plan.movingStack) is not { } side
        )
            return null;
        if (goal.port?.structure is not { } port)
            return L.str("Movement_Sea_Invalid_NaturalType_Land");
        if (!side.contains(port.nation))
            return L.str("March_PortOfOthers");
        return side.contains(goal) ? null : L.str("March_PortCutOff");
    }

    static bool isOfTheCoast(RegionState state) =>
        state is MoveSelectedInvalidDomain or MoveSelectedInvalidConnection
        || state
            is MoveSelectedInvalidEmbarkNoTransport
                or MoveSelectedInvalidEmbarkNoTransportCapacity
                or MoveSelectedInvalidEmbarkNoValidConnection;

    static string? ofBoarding(MovementManager plan, QV_Region shore, QV_Region sea)
    {
        bool isOpen = opens(shore, sea, alsoBeaches: true);
        var full = isOpen ? null : fullCoast(plan, shore, sea);
        if (!isOpen && full == null)
            return seasOf(shore, alsoBeaches: true) is { Length: > 0 } seas
                ? L.str("March_Boarding", seas)
                : L.str("Movement_Invalid_Embark_No_Valid_Connection");
        var (troops, ships) = (plan.movingStack, sea.unitsAllied(GM.nationSides.sideFor(plan.movingStack), false).withTransportCapacity());
        if (ships.isEmpty)
            return L.str("Movement_Invalid_Embark_No_Transport");
        if (full != null)
            return L.str("March_CoastFull", L.str(full.name), Math.Max(0, roomIn(full, plan.movingStack)));
        // Some units are too heavy for any ship. More room would not help them.
        if (ships.canTransport(troops) == TransportCasesType.Ok || !troops.All(unit => ships.Any(ship => ship.canTransportAlone(unit))))
            return null;
        bool areFull = ships.All(ship => ship.freeTransportCapacity <= 0);
        return L.str(areFull ? "Movement_Invalid_Embark_No_Transport_Capacity" : "March_NoRoomAboard");
    }

    /// <summary>Returns a neighbouring region of the same side from which the units could board if it had room for all of them. Null if
    /// there is none.</summary>
    static QV_Region? fullCoast(MovementManager plan, QV_Region from, QV_Region sea) =>
        from.neighbours.FirstOrDefault(coast =>
            opens(coast, sea, alsoBeaches: true)
            && coast.hasSameSide(plan.movingStack)
            && plan.movingStack.countedForDifficultRegions().count > roomIn(coast, plan.movingStack)
        );

    /// <summary>Returns how many combat units still fit into the region besides those of their side.</summary>
    static int roomIn(QV_Region region, QV_UnitStack coming) =>
        region.maxCU - region.unitsAllied(GM.nationSides.sideFor(coming), false).countedForDifficultRegions().count;

    static string? ofPort(MovementManager plan, QV_Region shore, bool leaves)
    {
        var sea = leaves ? plan.path!.lastItem! : plan.path!.previousValid(plan.path.count - 1)!;
        if (shore.port?.structure is not { } port || GM.nationSides.sideFor(plan.movingStack)?.contains(port.nation) != true)
            return null;
        return !opens(shore, sea, alsoBeaches: false) && seasOf(shore, alsoBeaches: false) is { Length: > 0 } seas
            ? L.str("March_PortOpens", L.str(port.shortName), seas)
            : null;
    }

    /// <summary>Returns a text with the seas from which troops can land in this region. Empty for ships and aircraft.</summary>
    public static string landingsOn(QV_Region goal, QV_UnitStack units) =>
        goal.domain == DomainType.Land && units.mainMoveDomain == DomainType.Land && seasOf(goal, alsoBeaches: true) is { Length: > 0 } seas
            ? L.str("March_Landings", seas)
            : "";

    /// <summary>Returns a text with the regions in which troops aboard this fleet can land when it has reached the sea. Empty if nobody is
    /// aboard.</summary>
    public static string landingsFrom(QV_Region sea, QV_UnitStack fleet) =>
        sea.domain == DomainType.Sea && fleet.transportedUnits() is { isEmpty: false } && shoresOf(sea) is { Length: > 0 } shores
            ? L.str("March_LandsAt", shores)
            : "";

    static string shoresOf(QV_Region sea) =>
        string.Join(
            ", ",
            sea.neighbours.Where(shore => shore.domain == DomainType.Land && canLand(sea, shore)).Select(shore => L.str(shore.name))
        );

    public static bool canLand(QV_Region sea, QV_Region shore) => opens(shore, sea, alsoBeaches: true);

    static bool opens(QV_Region shore, QV_Region sea, bool alsoBeaches) =>
        shore.connectionWith(sea) is { } crossing && (crossing.hasPort() || alsoBeaches && crossing.naturalType == NaturalType.Beach);

    /// <summary>Returns the names of the seas from which troops can land in the region, or, without beaches, ships can enter its
    /// port.</summary>
    public static string seasOf(QV_Region shore, bool alsoBeaches) =>
        string.Join(
            ", ",
            shore.neighbours.Where(sea => sea.domain == DomainType.Sea && opens(shore, sea, alsoBeaches)).Select(sea => L.str(sea.name))
        );
}
