namespace Orvane.Rules;

/// <summary>The list of battles at sea.</summary>
public class ZUN_PhasePreNavalBattle() : ZUN_BattleListPhase(GamePhaseType.PreNavalBattle, DomainType.Sea);
