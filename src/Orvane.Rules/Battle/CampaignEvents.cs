namespace Orvane.Rules;

/// <summary>The battle in the region comes next.</summary>
public sealed record BattleChosen(QV_Region region) : GameEvent;

/// <summary>The siege in the region comes next.</summary>
public sealed record SiegeChosen(QV_Region region) : GameEvent;

/// <summary>A beaten stack leaves the field. Its move is told next.</summary>
public sealed record RetreatBegan(QV_UnitStack stack, QV_Region from, QV_Region to) : GameEvent;

/// <param name="battle">What the bombs did.</param>
public sealed record BombsDropped(QV_UnitStack bombers, QV_Region region, StatisticBattle battle) : GameEvent;

/// <summary>They were to bomb, and could not.</summary>
/// <param name="region">Below them; none when they are at their base.</param>
public sealed record BombsKept(QV_UnitStack bombers, QV_Region? region) : GameEvent;

public sealed record BreakthroughBegan(QV_UnitStack stack, QV_Region from, QV_Region to) : GameEvent;

public sealed record SiegeBegan(ZUN_PhaseSiege siege) : GameEvent;

/// <summary>The besieger, and after him the besieged, may play cards.</summary>
public sealed record SiegeCardsBegan(ZUN_PhaseSiege siege, BattleRole role) : GameEvent;

/// <summary>A card has changed the value on which the structure surrenders.</summary>
public sealed record SurrenderValueChanged(ZUN_PhaseSiege siege, int surrenderValue) : GameEvent;

/// <param name="die">None when the siege was decided without one.</param>
/// <param name="forbidding">The card that lets nobody take the structure; none when no card does.</param>
public sealed record SiegeDecided(ZUN_PhaseSiege siege, bool succeeded, int? die, QV_Card? forbidding) : GameEvent;
