namespace Orvane.Rules;

/// <summary>A stack went along these regions. A long way comes in several parts when something happens on it; a single region means
/// that the stack came out of its host there, or changed its place.</summary>
public sealed record StackMoved(QV_UnitStack stack, IReadOnlyList<QV_Region> path, DomainType domain, bool byRailroad = false) : GameEvent;

/// <summary>The stack is one with those that stood in the slot.</summary>
public sealed record StackJoined(QV_UnitStack stack, QV_Region region, RegionAnchorUnit into) : GameEvent;

/// <summary>The stack went aboard.</summary>
public sealed record StackLoaded(QV_UnitStack stack, QV_Region region, QV_UnitStack carriers) : GameEvent;

public sealed record StackEnteredStructure(QV_UnitStack stack, QV_Region region, QV_Structure structure) : GameEvent;

/// <summary>A part of a stack stands for itself now.</summary>
public sealed record StackSplit(QV_Region region, RegionAnchorUnit from, RegionAnchorUnit part) : GameEvent;

/// <summary>What stood there was swept away without a battle.</summary>
public sealed record StackOverran(QV_UnitStack stack, QV_Region region, QV_UnitStack victims) : GameEvent;

/// <summary>Guns or fighters met a flight over the region.</summary>
/// <param name="text">What came of it, in words.</param>
public sealed record StackIntercepted(
    QV_UnitStack stack,
    QV_UnitStack enemies,
    QV_Region region,
    StatisticBattle battle,
    bool byGuns,
    string text
) : GameEvent;

/// <summary>Guns or fighters have driven them off; now they are in a base again.</summary>
public sealed record AircraftTurnedBack(QV_UnitStack aircraft, QV_Region home) : GameEvent;

/// <summary>A stack looked for hidden enemies. Those it found are seen now; none when it failed.</summary>
public sealed record StackReconnoitred(QV_UnitStack stack, QV_Region region, QV_UnitStack spotted, string text) : GameEvent;

/// <summary>A card is about to set them down there, wherever they stand.</summary>
public sealed record UnitsCarriedAway(QV_UnitStack units, QV_Region to) : GameEvent;

/// <summary>The computer begins a move order: the map may show its arrow.</summary>
public sealed record MoveOrdered(QV_StackPath order) : GameEvent;

/// <summary>Nobody is left to move in this phase.</summary>
public sealed record AllUnitsMoved(QV_Phase phase) : GameEvent;
