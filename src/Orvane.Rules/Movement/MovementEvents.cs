namespace Orvane.Rules;

/// A stack went along these regions. A long way comes in several parts when something happens on it; a single region means
/// that the stack came out of its host there, or changed its place.
public sealed record StackMoved(QV_UnitStack stack, IReadOnlyList<QV_Region> path, DomainType domain, bool byRailroad = false) : GameEvent;

/// The stack is one with those that stood in the slot.
public sealed record StackJoined(QV_UnitStack stack, QV_Region region, RegionAnchorUnit into) : GameEvent;

/// The stack went aboard.
public sealed record StackLoaded(QV_UnitStack stack, QV_Region region, QV_UnitStack carriers) : GameEvent;

public sealed record StackEnteredStructure(QV_UnitStack stack, QV_Region region, QV_Structure structure) : GameEvent;

/// A part of a stack stands for itself now.
public sealed record StackSplit(QV_Region region, RegionAnchorUnit from, RegionAnchorUnit part) : GameEvent;

/// What stood there was swept away without a battle.
public sealed record StackOverran(QV_UnitStack stack, QV_Region region, QV_UnitStack victims) : GameEvent;

/// Guns or fighters met a flight over the region.
/// <param name="text">What came of it, in words.</param>
public sealed record StackIntercepted(
    QV_UnitStack stack,
    QV_UnitStack enemies,
    QV_Region region,
    StatisticBattle battle,
    bool byGuns,
    string text
) : GameEvent;

/// A stack looked for hidden enemies. Those it found are seen now; none when it failed.
public sealed record StackReconnoitred(QV_UnitStack stack, QV_Region region, QV_UnitStack spotted, string text) : GameEvent;

/// The computer begins a move order: the map may show its arrow.
public sealed record MoveOrdered(QV_StackPath order) : GameEvent;

/// Nobody is left to move in this phase.
public sealed record AllUnitsMoved(QV_Phase phase) : GameEvent;
