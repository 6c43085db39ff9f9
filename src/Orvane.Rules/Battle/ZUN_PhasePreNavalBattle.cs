namespace Orvane.Rules;

/// The list of battles at sea.
public class ZUN_PhasePreNavalBattle() : ZUN_BattleListPhase(GamePhaseType.PreNavalBattle, DomainType.Sea);
