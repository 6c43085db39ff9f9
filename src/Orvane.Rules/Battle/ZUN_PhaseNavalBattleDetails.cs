namespace Orvane.Rules;

/// <summary>What happened in the battles at sea.</summary>
public class ZUN_PhaseNavalBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleNavalDetails, DomainType.Sea);
