namespace Orvane.Rules;

/// <summary>The forces have met, the modifiers of the first round are not worked out yet.</summary>
public sealed record BattleBegan(BattleController battle) : GameEvent;

/// <summary>A step that has something to do begins: its title can be shown.</summary>
/// <param name="role">Who fires alone, plays cards, wavers, is pursued, is eliminated or retreats; none where both take part.</param>
public sealed record BattleStepBegan(BattleController battle, BattlePhaseType step, BattleRole role) : GameEvent;

/// <param name="role">The side that fired.</param>
/// <param name="target">The side that suffers: the same one when a card made the unit fire at its own side.</param>
/// <param name="domain">Where the shot was aimed.</param>
/// <param name="combatFactor">What the die had to reach or stay below.</param>
/// <param name="strength">How it came about.</param>
/// <param name="faces">What each face of the die would have done, from 0 up.</param>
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

/// <summary>What a side still has to suffer is another number now.</summary>
public sealed record DamageChanged(BattleController battle, BattleRole role, int panics, int stepLosses) : GameEvent;

public sealed record UnitPanicked(BattleController battle, QV_Unit unit, BattleRole role) : GameEvent;

/// <summary>A unit has taken a loss, or died of it.</summary>
/// <param name="by">Stands for the unit that scored the hit, or for the card that imposed it, and bears its name. The unit
/// itself when its own attack has cost it the step.</param>
/// <param name="stepsLeft">After this loss; the next one may have followed already.</param>
public sealed record LossTaken(BattleController battle, QV_Unit unit, BattleRole role, QV_Unit by, int stepsLeft) : GameEvent
{
    public bool killed => stepsLeft == 0;
}

/// <summary>Hits that hurt nobody.</summary>
/// <param name="domain">Where they were aimed.</param>
/// <param name="outOfReach">Who stands there and cannot be hit, such as submarines that no enemy hunts; empty when nobody is left.</param>
public sealed record HitsInVain(BattleController battle, BattleRole role, int hits, DomainType domain, IReadOnlyList<QV_Unit> outOfReach)
    : GameEvent;

/// <summary>Shots that frightened nobody: whoever is left where they were aimed stands firm by nature.</summary>
public sealed record PanicsInVain(BattleController battle, BattleRole role, int panics, DomainType domain) : GameEvent;

/// <summary>A card makes the side suffer more.</summary>
public sealed record DamageImposed(BattleController battle, BattleRole role, QV_Card? card, int panics, int hits) : GameEvent;

/// <summary>A card spares the side what it would have suffered.</summary>
public sealed record DamageCancelled(BattleController battle, BattleRole role, QV_Card? card, int panics, int hits) : GameEvent;

/// <summary>Support units lost without a shot, in a rout or with the last of the fighters.</summary>
public sealed record SupportLost(BattleController battle, BattleRole role, IReadOnlyList<QV_Unit> units) : GameEvent;

/// <summary>A demoralised side has thrown its die.</summary>
public sealed record RoutTested(BattleController battle, BattleRole role, int die, bool routed) : GameEvent;

/// <param name="cost">The losses that the side in rout pays for it.</param>
public sealed record PursuitCancelled(BattleController battle, BattleRole routed, QV_Card? card, int cost) : GameEvent;

/// <summary>The totals of both fleets with the dice in them. No winner when they are equal.</summary>
public sealed record ManeuverTested(
    BattleController battle,
    int attackerDie,
    int defenderDie,
    int attacker,
    int defender,
    BattleRole winner
) : GameEvent;

public sealed record RangeChosen(BattleController battle, BattleRole role, bool longRange) : GameEvent;

/// <summary>A card has put somebody else in command for this battle.</summary>
public sealed record BattleLeaderChanged(BattleController battle, BattleRole role, QV_Unit? leader) : GameEvent;

/// <param name="secondDie">Between wound and death; none for a leader who was not hit.</param>
public sealed record LeaderTested(BattleController battle, BattleRole role, QV_Unit leader, int die, int? secondDie, LeaderFate fate)
    : GameEvent;

/// <summary>The battle is decided. The points are all that it is about to bring either side, with region, structure and units.
/// After a retreat or without targets the step of the battle tells so, and there is nothing to count.</summary>
public sealed record BattleEnded(BattleController battle, StatisticBattle result, int winnerPoints, int loserPoints) : GameEvent;
