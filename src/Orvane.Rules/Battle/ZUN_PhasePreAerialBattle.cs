namespace Orvane.Rules;

/// <summary>Never takes place, because air battles are fought while aircraft move. Cards name this phase to say that
/// they can be played in air battles.</summary>
public class ZUN_PhasePreAerialBattle() : ZUN_BattleListPhase(GamePhaseType.PreAerialBattle, DomainType.Air);
