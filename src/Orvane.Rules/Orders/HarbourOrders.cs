namespace Orvane.Rules;

/// <summary>Moves units between a town and the ships in its port. Units that embark or land have no moves left this turn, as on any coast.
/// Troops that have embarked can still land from the sea, because that needs no moves.</summary>
public static class HarbourOrders
{
    /// <summary>The key of the text that says why these units cannot embark. Null when they can.</summary>
    public static string? refusesBoarding(QV_UnitStack units, QV_Unit ship) =>
        units.isEmpty
        || units.contains(ship)
        || units.toUnit().Exists(unit => !unit.hasStatus(UnitStatusType.On_Map) || !ship.canTransportAlone(unit))
            ? "Movement_Fusion_Invalid_Move_Domain"
        : !ship.canTransport(units) ? "Movement_Cannot_Load_Stack_In_Destination_Host"
        : null;

    /// <summary>Embarks the units. If they cannot all go aboard, none of them does, and the result is false.</summary>
    public static async Task<bool> board(ScenarioController sc, QV_UnitStack units, QV_Unit ship)
    {
        if (sc.structures.withUnit(ship) is not { } town || !isOurs(sc, town, units) || refusesBoarding(units, ship) != null)
            return false;
        sc.place(units, ship);
        units.emptyMove();
        return await tell(sc, town, units);
    }

    /// <summary>The key of the text that says why these units cannot leave their ships for the town. Null when
    /// they can. Aircraft need an airport.</summary>
    public static string? refusesLanding(QV_UnitStack units, QV_Structure town) =>
        !units.isEmpty && units.All(unit => unit.insideTransport) && town.acceptPhysical(units)
            ? null
            : "Movement_Cannot_Load_Stack_In_Destination_Structure";

    public static async Task<bool> goAshore(ScenarioController sc, QV_UnitStack units, QV_Structure town)
    {
        if (!isOurs(sc, town, units) || refusesLanding(units, town) != null)
            return false;
        sc.place(units, town);
        sc.regions.withStructure(town)?.callOutNewcomers();
        units.emptyMove();
        return await tell(sc, town, units);
    }

    /// <summary>Whether the current player is in a movement phase and owns the town, and all units are in the
    /// town or aboard ships in its port.</summary>
    static bool isOurs(ScenarioController sc, QV_Structure town, QV_UnitStack units) =>
        sc.phases.current is ZUN_MovementPhase && sc.players.current?.owns(town) == true && town.toStack.contains(units, inLoadedToo: true);

    static async Task<bool> tell(ScenarioController sc, QV_Structure town, QV_UnitStack units)
    {
        if (sc.regions.withStructure(town) is { } region)
            sc.table.tell(new StackEnteredStructure(new(units), region, town));
        (sc.phases.current as ZUN_MovementPhase)?.onMoveEnded(units, sc);
        await sc.table.show();
        return true;
    }
}
