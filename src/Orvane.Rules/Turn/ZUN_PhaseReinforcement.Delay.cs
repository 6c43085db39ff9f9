namespace Orvane.Rules;

// Finds out which reinforcements are still to come, and when.
public partial class ZUN_PhaseReinforcement
{
    /// <summary>The next turn in which the side can get reinforcements: this one if its reinforcement phase is still to
    /// come, otherwise the following one.</summary>
    public static int nextTurnFor(QV_NationSide? side, ScenarioController sc) => sc.currentTurn + (hasHadPhase(side, sc) ? 1 : 0);

    static bool hasHadPhase(QV_NationSide? side, ScenarioController sc)
    {
        var (order, current) = (sc.current!.playOrder(side), sc.current.playOrder(sc.players.current?.nationSide));
        if (order != current)
            return order < current;
        // Reinforcements from cards that are played before the phase begins still arrive in this phase.
        return sc.phases.currentIsAfter(GamePhaseType.Reinforcements)
            || sc.phases is { currentPhaseType: GamePhaseType.Reinforcements, prePhaseCardsPlayed: true };
    }

    /// <summary>How many reinforcements from this card effect are still to come.</summary>
    public int countAwaited(CardEffect effect, ScenarioController sc) =>
        schedule.Count(one => ReferenceEquals(one.cardEffect, effect) && one.turnNumber >= nextTurnFor(one.side, sc));

    /// <summary>By how many turns cards delay reinforcements of this side that are due in turn `dueTurn`. A delay does not affect
    /// reinforcements that were due before it began.</summary>
    public int getReinforcementDelayForSide(QV_NationSide? side, int dueTurn) =>
        side == null
            ? 0
            : getModificators()
                .withEffect(ModificatorEffectType.ReinforcementsDelayed)
                .Where(mod => mod.refIds is [var first, ..] && first == side.id && mod.turn <= dueTurn)
                .Sum(mod => mod.valueAsInt());

    // Reinforcements from cards are never delayed.
    int delayOf(Reinforcement scheduled) => scheduled.card == null ? getReinforcementDelayForSide(scheduled.side, scheduled.turnNumber) : 0;

    /// <summary>Ends the delays that this card effect causes. Reinforcements that it has already delayed still arrive, in the turn to which
    /// they were delayed.</summary>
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
