namespace Orvane.Rules;

public class ZUN_PhaseAerialBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleAerialDetails, DomainType.Air);
