namespace Orvane.Rules;

public class ZUN_PhaseNavalBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleNavalDetails, DomainType.Sea);
