namespace Orvane.Rules;

public class ZUN_PhasePreGroundBattle() : ZUN_BattleListPhase(GamePhaseType.PreGroundBattle, DomainType.Land);
