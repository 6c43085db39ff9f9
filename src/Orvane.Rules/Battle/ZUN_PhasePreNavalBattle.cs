namespace Orvane.Rules;

public class ZUN_PhasePreNavalBattle() : ZUN_BattleListPhase(GamePhaseType.PreNavalBattle, DomainType.Sea);
