namespace Orvane.Rules;

/// What happened in the air battles.
public class ZUN_PhaseAerialBattleDetails() : ZUN_BattleDetailsPhase(GamePhaseType.BattleAerialDetails, DomainType.Air);
