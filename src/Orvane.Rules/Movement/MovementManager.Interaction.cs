namespace Orvane.Rules;

// What happens when two stacks meet: one joins the other, or goes aboard.
public partial class MovementManager
{
    /// <summary>Whether a stack may join the other units or go aboard them, no matter where they are. If it may do neither, `reason` tells
    /// the player why.</summary>
    public static AnchorInteractionType allowedInteraction(QV_UnitStack? stackMoving, QV_UnitStack? others, out string reason)
    {
        reason = "";
        if (stackMoving is null or { isEmpty: true } || others is null or { isEmpty: true })
            return AnchorInteractionType.None;
        var side = GM.nationSides.sideFor(stackMoving);
        var town = others.structureStackIsIn;

        if (side != null && town?.closedBy(side) != null)
            return refuse(out reason, L.str("Movement_Structure_Access_Closed", L.str(town.shortName)));
        if (side?.contains(others.nation) != true)
            return refuse(out reason, L.str("Movement_Fusion_Invalid_Enemy"));
        if (town?.isShutOffFor(stackMoving, GM.regions.regionWith(stackMoving[0], true, true)) == true)
            return refuse(out reason, L.str("Movement_Structure_Besieged", L.str(town.shortName)));

        var domain = others.mainMoveDomain;
        if (domain != stackMoving.mainMoveDomain)
        {
            var carriers = domain == DomainType.Air ? others.helicopters() : others;
            return carriers.canTransport(stackMoving) == TransportCasesType.Ok
                ? AnchorInteractionType.Load
                : refuse(out reason, L.str("Movement_Fusion_Invalid_Move_Domain"));
        }
        if (others.insideTransport && others.transporters().canTransport(stackMoving) != TransportCasesType.Ok)
            return refuse(out reason, L.str("Movement_Cannot_Load_Stack_In_Destination_Host"));
        if (others.insideStructure && town?.accepts(stackMoving, side) != true)
            return refuse(out reason, L.str("Movement_Cannot_Load_Stack_In_Destination_Structure"));
        return AnchorInteractionType.Fusion;
    }

    static AnchorInteractionType refuse(out string reason, string why)
    {
        reason = why;
        return AnchorInteractionType.None;
    }
}
