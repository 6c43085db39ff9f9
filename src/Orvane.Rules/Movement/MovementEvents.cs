namespace Orvane.Rules;

/// <summary>A stack moved along these regions. A long move is reported in several parts when something happens on the way. A single region
/// means that the stack left a structure or transporter there, or moved within the region.</summary>
public sealed record StackMoved(QV_UnitStack stack, IReadOnlyList<QV_Region> path, DomainType domain, bool byRailroad = false) : GameEvent;

/// <summary>The stack has merged with the units in the slot `into`.</summary>
public sealed record StackJoined(QV_UnitStack stack, QV_Region region, RegionAnchorUnit into) : GameEvent;

public sealed record StackLoaded(QV_UnitStack stack, QV_Region region, QV_UnitStack carriers) : GameEvent;

public sealed record StackEnteredStructure(QV_UnitStack stack, QV_Region region, QV_Structure structure) : GameEvent;

/// <summary>Part of the stack in `from` now has a slot of its own.</summary>
public sealed record StackSplit(QV_Region region, RegionAnchorUnit from, RegionAnchorUnit part) : GameEvent;

/// <summary>The stack destroyed the victims without a battle.</summary>
public sealed record StackOverran(QV_UnitStack stack, QV_Region region, QV_UnitStack victims) : GameEvent;

/// <summary>Anti-aircraft guns or fighters fought enemy aircraft that moved over the region.</summary>
/// <param name="text">The result, as text for the player.</param>
public sealed record StackIntercepted(
    QV_UnitStack stack,
    QV_UnitStack enemies,
    QV_Region region,
    StatisticBattle battle,
    bool byGuns,
    string text
) : GameEvent;

/// <summary>Aircraft that guns or fighters drove off have returned to a base.</summary>
public sealed record AircraftTurnedBack(QV_UnitStack aircraft, QV_Region home) : GameEvent;

/// <summary>A stack searched for hidden enemies. `spotted` contains the enemies that were found. It is empty when the search
/// failed.</summary>
public sealed record StackReconnoitred(QV_UnitStack stack, QV_Region region, QV_UnitStack spotted, string text) : GameEvent;

/// <summary>A card is about to move the units straight to this region, wherever they are now.</summary>
public sealed record UnitsCarriedAway(QV_UnitStack units, QV_Region to) : GameEvent;

/// <summary>The computer starts to carry out a move order, so the map may show an arrow for it.</summary>
public sealed record MoveOrdered(QV_StackPath order) : GameEvent;

/// <summary>The player has no units left to move in this phase.</summary>
public sealed record AllUnitsMoved(QV_Phase phase) : GameEvent;
