namespace Orvane.Rules;

/// The list of battles on land.
public class ZUN_PhasePreGroundBattle() : ZUN_BattleListPhase(GamePhaseType.PreGroundBattle, DomainType.Land);
