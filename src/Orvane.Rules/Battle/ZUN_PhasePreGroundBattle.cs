namespace Orvane.Rules;

/// <summary>The list of battles on land.</summary>
public class ZUN_PhasePreGroundBattle() : ZUN_BattleListPhase(GamePhaseType.PreGroundBattle, DomainType.Land);
