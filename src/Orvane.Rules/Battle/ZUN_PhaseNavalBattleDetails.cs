namespace Orvane.Rules;

/// What happened in the battles at sea.
public class ZUN_PhaseNavalBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleNavalDetails, DomainType.Sea);
