using System.Numerics;

namespace Orvane.Rules;

public partial class MovementManager
{
    /// <summary>Picks up a stack where it stands: in the open, in a structure or aboard. False when it cannot leave.</summary>
    public bool startPlanningMove(QV_UnitStack? units, DomainType domain, bool ignoreImmobileUnits) => throw new NotImplementedException();

    /// <summary>Offers the next region. Going back over the way cuts it. Answers the state of that step.</summary>
    public RegionState add(QV_Region? region) => throw new NotImplementedException();

    /// <summary>The state in words, as the player reads them over the region.</summary>
    public string stateMessage(RegionState state, QV_Region region) => throw new NotImplementedException();

    public bool unitsWillBeLeftBehind => throw new NotImplementedException();

    // Ending the plan. False, with nothing changed, when the move cannot be made.
    public bool endPlanningMove(QV_Region? destination, Vector3? finalPosition = null) => throw new NotImplementedException();
    public bool endPlanningMove(RegionAnchorUnit? destination) => throw new NotImplementedException();
    public bool endPlanningMove(QV_Structure? destination) => throw new NotImplementedException();

    public Task<bool> carryOut(QV_Region? destination, Vector3? finalPosition = null) => throw new NotImplementedException();
    public Task<bool> carryOut(RegionAnchorUnit? destination) => throw new NotImplementedException();
    public Task<bool> carryOut(QV_Structure? destination) => throw new NotImplementedException();
    public Task<bool> carryOut(QV_StackPath? order) => throw new NotImplementedException();

    /// <summary>What a stack may do with the one that stands there; the reason says in words why nothing.</summary>
    public static AnchorInteractionType allowedInteraction(QV_UnitStack? stackMoving, QV_Region? regionFrom, RegionAnchorUnit? anchorDest, out string reason) =>
        throw new NotImplementedException();

    // Whole moves in one call. They tell; whoever orders them shows.
    public bool move(QV_UnitStack? units, QV_RegionList? regionPath, Vector3? finalPosition = null) => throw new NotImplementedException();
    public bool move(QV_UnitStack? units, QV_RegionList? regionPath, RegionAnchorUnit? destination) => throw new NotImplementedException();
    public bool move(QV_UnitStack? units, QV_RegionList? regionPath, QV_Structure? destination) => throw new NotImplementedException();

    /// <summary>To a region, a structure or a unit next to the stack or where it stands.</summary>
    public bool move(QV_UnitStack? units, QV_CoreModel? to) => throw new NotImplementedException();

    /// <summary>As far as the order can be carried out.</summary>
    public bool move(QV_StackPath? stackPath) => throw new NotImplementedException();

    /// <summary>Puts units ashore somewhere next to their ships.</summary>
    public bool disembark(QV_UnitStack? units) => throw new NotImplementedException();

    /// <summary>Sends units back to where they belong, or to a new host; who finds none is lost. Answers who went where.</summary>
    public Dictionary<QV_Region, QV_UnitStack> moveToOrigin(QV_UnitStack? units) => throw new NotImplementedException();

    /// <summary>Helicopters land where they came from when they can.</summary>
    public Dictionary<QV_Region, QV_UnitStack> moveToOriginHelicopter(QV_UnitStack? units) => throw new NotImplementedException();

    public bool hostAcceptsStack(QV_UnitStack? stack) => throw new NotImplementedException();
    public static bool regionAcceptsHelicopterStack(QV_Region? region, QV_UnitStack? stack) => throw new NotImplementedException();
    public QV_StackPathList reachableTarget(QV_UnitStack? stackMoving, RegionAnchorType anchorType) => throw new NotImplementedException();
}
