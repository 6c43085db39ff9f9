namespace Orvane.Rules;

/// <summary>What happened in the air battles.</summary>
public class ZUN_PhaseAerialBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleAerialDetails, DomainType.Air);
