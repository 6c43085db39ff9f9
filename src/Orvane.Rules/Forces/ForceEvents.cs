namespace Orvane.Rules;

public sealed record UnitHit(QV_Unit unit, int steps, UnitDamageCause cause) : GameEvent;

public sealed record UnitKilled(QV_Unit unit, UnitDamageCause cause) : GameEvent;

/// A dead leader's successor has come into play, or is on its way as a reinforcement.
public sealed record LeaderReplaced(QV_Unit leader, QV_Unit successor, bool asReinforcement) : GameEvent;
