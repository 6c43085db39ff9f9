namespace Orvane.Rules;

/// <summary>What happened in the battles on land.</summary>
public class ZUN_PhaseGroundBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleGroundDetails, DomainType.Land);
