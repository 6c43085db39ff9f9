using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Affects the named cards: all of them, only those in play, or only those that are not in play.</summary>
public abstract class NamedCardsEffect : CardEffect
{
    protected NamedCardsEffect() => canBeAppliedInBattle = true;

    public List<QV_Card>? canceledCards { get; set; }
    public bool onlyIfNotPlayed { get; set; }
    public bool onlyIfAlreadyPlayed { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        canceledCards = createModelListFromDict(record, "cardIds", canceledCards);
        onlyIfNotPlayed = getBooleanFromDict(record, "neverPlayed", false);
        onlyIfAlreadyPlayed = getBooleanFromDict(record, "alreadyPlayed", false);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(canceledCards, id => sc.cards[id]);

    protected virtual bool isMeant(QV_Card other) => !(onlyIfNotPlayed && other.isActive) && !(onlyIfAlreadyPlayed && !other.isActive);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (onlyIfNotPlayed && onlyIfAlreadyPlayed)
            return false;
        possibleTargets = canceledCards?.FindAll(other => isMeant(other) && !other.Equals(card));
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    /// <summary>Ends the effects of cards that have been taken out of play. Returns what to show: first the
    /// cards, then the end of their effects.</summary>
    protected List<CardEffectGUIFeedback> show(
        CardEffectGUIFeedbackType type,
        List<QV_Card> cards,
        ScenarioController sc,
        BattleController? bc
    ) => [.. cards.Count == 0 ? Array.Empty<CardEffectGUIFeedback>() : [new(type, cards, this)], .. sc.cards.deactivateEffects(sc, bc)];
}
