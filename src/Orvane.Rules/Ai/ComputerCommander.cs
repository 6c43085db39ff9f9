using System.Text.RegularExpressions;

namespace Orvane.Rules;

/// <summary>Plays for a computer player, through the same methods as the clicks of a human player. If its planning fails, the game
/// continues, and the simplest choice is made wherever the game needs a decision.</summary>
public class ComputerCommander(ScenarioController sc, QV_Player player) : ICommander
{
    readonly CardsAI cards = new(player, sc);

    public async Task play(QV_Phase phase)
    {
        announce(phase.type);
        switch (phase)
        {
            case ZUN_PhaseAIComputation computation:
                await plan(computation);
                break;
            case ZUN_MovementPhase movement:
                await planMoves(movement);
                break;
            case ZUN_PhasePurchase purchase:
                guarded(() => purchase.planner.buy(sc));
                break;
            case ZUN_PhaseReplacement replacement:
                guarded(() => replace(replacement));
                break;
        }
    }

    // Shows developers on the screen which phase the computer is playing.
    void announce(GamePhaseType phase)
    {
        if (!GLV.isRead)
            return;
        string words = Regex.Replace(phase.ToString(), "(?<=[a-z])(?=[A-Z])", " ").ToUpperInvariant();
        GLV.log($"\n+++++++++++++++ PHASE {words} AI +++++++++++++++\n{player.name}");
    }

    // If the war was loaded in the middle of the turn, there are no groups and orders yet, so the turn is planned now.
    // Aircraft are planned only in their own phases.
    async Task planMoves(ZUN_MovementPhase movement)
    {
        var computation = sc.phases.the<ZUN_PhaseAIComputation>();
        if (!sc.moveOrders.initialized && computation.canExecute(sc))
            await plan(computation);
        if (movement is ZUN_PhaseAerialMovement)
            await think(mind => mind.updateAerialPhase());
        if (movement is ZUN_PhaseAerialDefenseMovement)
            await think(mind => mind.updateAerialDefensePhase());
    }

    async Task plan(ZUN_PhaseAIComputation computation)
    {
        sc.moveOrders.init();
        player.aiMind?.registerCardsAI(cards); // the mind is created when the war begins, perhaps after this commander
        await computation.plan(sc, stop => player.aiMind!.update(stop));
    }

    async Task think(Action<AI_Mind> planning)
    {
        try
        {
            await sc.table.think(_ => planning(player.aiMind!));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            report(failure);
        }
    }

    void guarded(Action decide)
    {
        try
        {
            decide();
        }
        catch (Exception failure)
        {
            report(failure);
        }
    }

    void report(Exception failure) => Debugger.LogError($"The computer's plans for {player.name} failed: {failure}");

    void replace(ZUN_PhaseReplacement replacement)
    {
        var side = player.nationSide!;
        var chosen = new QV_UnitStack(sc.phases.the<ZUN_PhasePurchase>().planner.unitsToReplace.Where(isWeakened));
        // If the war was loaded after the purchases, the chosen units are not known any more, so all weakened units are considered.
        foreach (var unit in chosen.isEmpty ? PhasePurchaseAI.weakenedUnits(sc, side).ToList() : chosen.toUnit())
        {
            if (replacement.replacementBought == 0)
                return;
            GLV.log($"Replacing unit {unit.name}");
            replacement.replaceUnit(unit);
        }

        // Each unit is checked again before it is repaired, because a second request to repair the same unit would cancel its repair.
        bool isWeakened(QV_Unit unit) => !unit.isDead && unit.isWeakened && side.contains(unit.nation);
    }

    public Task answer(Question question)
    {
        guarded(() => decide(question));
        if (!question.isAnswered)
            question.answerAtOnce();
        return Task.CompletedTask;
    }

    void decide(Question question)
    {
        switch (question)
        {
            case CardToPlay card:
                card.choose(cardFor(card));
                break;
            case CardsToDraw draw:
                draw.choose(cards.selectCardsToDraw(draw.cards, draw.max));
                break;
            case CardsToDiscard discard:
                discard.choose(cards.selectOwnCardsToDiscard(discard.cards, discard.max) ?? []);
                break;
            case OpponentsCardsToDiscard discard:
                discard.choose(cards.selectOpponentsCardsToDiscard(discard.cards, discard.max) ?? []);
                break;
            case UnitToPanic victim:
                victim.choose(PhaseBattleAI.panicUnits(new(victim.units), 1, victim.battle.domain, victim.role)[0]);
                break;
            case UnitToHit victim:
                victim.choose(PhaseBattleAI.deadUnits(new(victim.units), 1, victim.domain, victim.role)[0]);
                break;
            case RangeToFight range:
                range.choose(range.battle[range.role].nationSide?.mainNation is { navalManeuverModifier: > 0 });
                break;
            case RegionToBreakInto push:
                announce(GamePhaseType.Breakthrough);
                push.choose(new PhaseBreakthroughAI(push.phase).breakthrough(sc, push.phase.region, push.phase.breakthroughStack));
                break;
            case UserSelectionRequest request:
                cards.select(request);
                break;
        }
    }

    QV_Card? cardFor(CardToPlay question)
    {
        if (question.opensWindow)
            cards.initSession(sc.phases.current, question.battle);
        return question.afterDraw ? cards.selectCardToPlayAfterDraw(question.numToDiscard) : cards.selectCardToPlay();
    }
}
