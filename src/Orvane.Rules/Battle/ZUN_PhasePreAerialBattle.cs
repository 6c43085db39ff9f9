namespace Orvane.Rules;

/// <summary>Never comes: air battles are fought while aircraft move. Cards name it to say that they can be played in them.</summary>
public class ZUN_PhasePreAerialBattle() : ZUN_BattleListPhase(GamePhaseType.PreAerialBattle, DomainType.Air);
