namespace Orvane.Rules;

public class ZUN_PhaseGroundBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleGroundDetails, DomainType.Land);
