namespace Orvane.Rules;

public sealed record UnitHit(QV_Unit unit, int steps, UnitDamageCause cause) : GameEvent;

/// <param name="place">Where it is missed, when neither a battle nor a card tells of it: it starved, was not paid, or had nowhere to go.</param>
public sealed record UnitKilled(QV_Unit unit, UnitDamageCause cause, QV_Region? place = null) : GameEvent;

/// <summary>A wounded leader is himself again.</summary>
public sealed record LeaderRecovered(QV_Unit leader) : GameEvent;

/// <summary>A dead leader's successor has come into play, or is on its way as a reinforcement.</summary>
public sealed record LeaderReplaced(QV_Unit leader, QV_Unit successor, bool asReinforcement) : GameEvent;
