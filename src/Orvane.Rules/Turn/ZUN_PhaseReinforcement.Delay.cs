namespace Orvane.Rules;

// Who is still to come, and when.
public partial class ZUN_PhaseReinforcement
{
    /// <summary>The first turn in which the side's reinforcements have still to come.</summary>
    public static int nextTurnFor(QV_NationSide? side, ScenarioController sc) => sc.currentTurn + (hasHadPhase(side, sc) ? 1 : 0);

    static bool hasHadPhase(QV_NationSide? side, ScenarioController sc)
    {
        var (order, current) = (sc.current!.playOrder(side), sc.current.playOrder(sc.players.current?.nationSide));
        if (order != current)
            return order < current;
        // A card played before the phase begins is in time.
        return sc.phases.currentIsAfter(GamePhaseType.Reinforcements)
            || sc.phases is { currentPhaseType: GamePhaseType.Reinforcements, prePhaseCardsPlayed: true };
    }

    /// <summary>How many of an effect's reinforcements may still arrive.</summary>
    public int countAwaited(CardEffect effect, ScenarioController sc) =>
        schedule.Count(one => ReferenceEquals(one.cardEffect, effect) && one.turnNumber >= nextTurnFor(one.side, sc));

    /// <summary>A delay holds up nothing that was due before it began.</summary>
    public int getReinforcementDelayForSide(QV_NationSide? side, int dueTurn) =>
        side == null
            ? 0
            : getModificators()
                .withEffect(ModificatorEffectType.ReinforcementsDelayed)
                .Where(mod => mod.refIds is [var first, ..] && first == side.id && mod.turn <= dueTurn)
                .Sum(mod => mod.valueAsInt());

    // What cards bring comes when they say.
    int delayOf(Reinforcement scheduled) => scheduled.card == null ? getReinforcementDelayForSide(scheduled.side, scheduled.turnNumber) : 0;

    /// <summary>What the effect has put off still comes on the turn that it was put off to.</summary>
    public void endDelay(Guid effectId, ScenarioController sc)
    {
        var delays = schedule.ConvertAll(delayOf);
        removeModificators(effectId, true);
        foreach (var (scheduled, delay) in schedule.ToList().Zip(delays))
        {
            int left = delayOf(scheduled),
                next = nextTurnFor(scheduled.side, sc);
            bool comesAnyway = scheduled.turnNumber + left >= next,
                hasCome = scheduled.turnNumber + delay < next;
            if (comesAnyway || hasCome)
                continue;
            var later = scheduled.copy();
            later.additional = true;
            later.delay(delay - left);
            schedule.Add(later);
        }
    }
}
