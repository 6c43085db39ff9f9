namespace Orvane.Rules;

/// <summary>The forces have met. The modifiers of the first round are not known yet.</summary>
public sealed record BattleBegan(BattleController battle) : GameEvent;

/// <summary>A step of the battle begins. Steps in which nothing happens are not reported.</summary>
/// <param name="role">The side that the step is about: it fires, plays cards, may flee, is pursued, is eliminated or
/// retreats. None when both sides take part.</param>
public sealed record BattleStepBegan(BattleController battle, BattlePhaseType step, BattleRole role) : GameEvent;

/// <param name="role">The side that fired.</param>
/// <param name="target">The side that takes the damage. This is the side that fired if a card made the unit fire at its own side.</param>
/// <param name="domain">The domain at which the unit fired.</param>
/// <param name="combatFactor">The shot succeeds if the die shows this number or less.</param>
/// <param name="strength">The reasons for the combat factor.</param>
/// <param name="faces">What each face of the die would have meant, starting with 0.</param>
public sealed record UnitFired(
    BattleController battle,
    QV_Unit unit,
    BattleRole role,
    BattleRole target,
    DomainType domain,
    int combatFactor,
    ShotStrength strength,
    IReadOnlyList<AttackResultType> faces,
    int die,
    AttackResultType result
) : GameEvent;

/// <summary>The damage that a side still has to take has changed.</summary>
public sealed record DamageChanged(BattleController battle, BattleRole role, int panics, int stepLosses) : GameEvent;

public sealed record UnitPanicked(BattleController battle, QV_Unit unit, BattleRole role) : GameEvent;

/// <summary>A unit has lost a strength point, or died.</summary>
/// <param name="by">An object that only bears the name of the unit or card that caused the loss. If the unit's own attack cost it the
/// strength point, this is the unit itself.</param>
/// <param name="stepsLeft">The strength points left after this loss. The unit itself may already have lost more.</param>
public sealed record LossTaken(BattleController battle, QV_Unit unit, BattleRole role, QV_Unit by, int stepsLeft) : GameEvent
{
    public bool killed => stepsLeft == 0;
}

/// <summary>Hits that no unit could take.</summary>
/// <param name="domain">The domain at which the hits were aimed.</param>
/// <param name="outOfReach">The units in this domain that cannot be hit, such as submarines while the enemy has no unit that can find them.
/// Empty when no unit is left.</param>
public sealed record HitsInVain(BattleController battle, BattleRole role, int hits, DomainType domain, IReadOnlyList<QV_Unit> outOfReach)
    : GameEvent;

/// <summary>More units had to panic than can panic in the domain. `panics` is the difference.</summary>
public sealed record PanicsInVain(BattleController battle, BattleRole role, int panics, DomainType domain) : GameEvent;

/// <summary>A card adds to the damage that the side has to take.</summary>
public sealed record DamageImposed(BattleController battle, BattleRole role, QV_Card? card, int panics, int hits) : GameEvent;

/// <summary>A card cancels some of the damage that the side has to take.</summary>
public sealed record DamageCancelled(BattleController battle, BattleRole role, QV_Card? card, int panics, int hits) : GameEvent;

/// <summary>Support units were lost without a shot: in a rout, or because no combat unit was left.</summary>
public sealed record SupportLost(BattleController battle, BattleRole role, IReadOnlyList<QV_Unit> units) : GameEvent;

/// <summary>A demoralised side has rolled the die that decides whether it flees.</summary>
public sealed record RoutTested(BattleController battle, BattleRole role, int die, bool routed) : GameEvent;

/// <param name="cost">The losses that the side in rout takes for escaping the pursuit.</param>
public sealed record PursuitCancelled(BattleController battle, BattleRole routed, QV_Card? card, int cost) : GameEvent;

/// <summary>Two fleets have competed for the better position. The numbers are the totals of both fleets, including their dice. The winner
/// is None when they are equal.</summary>
public sealed record ManeuverTested(
    BattleController battle,
    int attackerDie,
    int defenderDie,
    int attacker,
    int defender,
    BattleRole winner
) : GameEvent;

public sealed record RangeChosen(BattleController battle, BattleRole role, bool longRange) : GameEvent;

/// <summary>A card has given the side another leader for this battle.</summary>
public sealed record BattleLeaderChanged(BattleController battle, BattleRole role, QV_Unit? leader) : GameEvent;

/// <param name="secondDie">Decides between wound and death. Null for a leader who was not hit.</param>
public sealed record LeaderTested(BattleController battle, BattleRole role, QV_Unit leader, int die, int? secondDie, LeaderFate fate)
    : GameEvent;

/// <summary>The battle is decided. The points are the total that it is about to bring each side, including those for the region, the
/// structure and dead units. They are 0 if a card made a side retreat, or if no unit had a target from the start.</summary>
public sealed record BattleEnded(BattleController battle, StatisticBattle result, int winnerPoints, int loserPoints) : GameEvent;
