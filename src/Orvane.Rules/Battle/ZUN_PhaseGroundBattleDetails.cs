namespace Orvane.Rules;

/// What happened in the battles on land.
public class ZUN_PhaseGroundBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleGroundDetails, DomainType.Land);
