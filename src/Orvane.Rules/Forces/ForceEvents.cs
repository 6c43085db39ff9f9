namespace Orvane.Rules;

public sealed record UnitHit(QV_Unit unit, int steps, UnitDamageCause cause) : GameEvent;

/// <param name="place">The region where the unit was lost, for example because it starved, was overrun or could not retreat. Null for other
/// causes, such as battles and cards, which show the place themselves.</param>
public sealed record UnitKilled(QV_Unit unit, UnitDamageCause cause, QV_Region? place = null) : GameEvent;

public sealed record LeaderRecovered(QV_Unit leader) : GameEvent;

/// <summary>The successor of a dead leader has arrived, or will arrive as a reinforcement.</summary>
public sealed record LeaderReplaced(QV_Unit leader, QV_Unit successor, bool asReinforcement) : GameEvent;
