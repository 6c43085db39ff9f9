namespace Orvane.Rules;

/// <summary>The player has chosen the region whose battle is fought next.</summary>
public sealed record BattleChosen(QV_Region region) : GameEvent;

/// <summary>The player has chosen the region whose siege is decided next.</summary>
public sealed record SiegeChosen(QV_Region region) : GameEvent;

/// <summary>A beaten stack begins its retreat. The move itself is reported next.</summary>
public sealed record RetreatBegan(QV_UnitStack stack, QV_Region from, QV_Region to) : GameEvent;

/// <param name="battle">The result of the bombing.</param>
public sealed record BombsDropped(QV_UnitStack bombers, QV_Region region, StatisticBattle battle) : GameEvent;

/// <summary>Aircraft had orders to bomb, but could not.</summary>
/// <param name="region">The region below them. Null when they are at their base.</param>
public sealed record BombsKept(QV_UnitStack bombers, QV_Region? region) : GameEvent;

public sealed record BreakthroughBegan(QV_UnitStack stack, QV_Region from, QV_Region to) : GameEvent;

public sealed record SiegeBegan(ZUN_PhaseSiege siege) : GameEvent;

/// <summary>One side of a siege may now play cards: first the besieger, then the besieged.</summary>
public sealed record SiegeCardsBegan(ZUN_PhaseSiege siege, BattleRole role) : GameEvent;

/// <summary>A card has changed the value at which the structure surrenders.</summary>
public sealed record SurrenderValueChanged(ZUN_PhaseSiege siege, int surrenderValue) : GameEvent;

/// <param name="die">Null when the siege was decided without a die.</param>
/// <param name="forbidding">The card that protects the structure from being taken. Null when there is none.</param>
public sealed record SiegeDecided(ZUN_PhaseSiege siege, bool succeeded, int? die, QV_Card? forbidding) : GameEvent;
