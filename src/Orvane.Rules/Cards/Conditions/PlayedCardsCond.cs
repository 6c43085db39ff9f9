namespace Orvane.Rules;

/// <summary>Tests how many of the listed cards have been played, or are still in play.</summary>
public sealed class PlayedCardsCond : CardCondition
{
    public List<QV_Card> cards { get; private set; } = [];
    public OptionsCount cardsPlayed { get; private set; }
    public bool stillActive { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        cards = ParserUtil.createModelListFromDict<QV_Card>(parameters, "cardIds") ?? [];
        cardsPlayed = OptionsCount.from(parameters, "operator", "minCardsPlayed", "maxCardsPlayed");
        stillActive =
            cardsPlayed.op != ConditionOptionsOperator.NoneOption && ParserUtil.getBooleanFromDict(parameters, "stillActive", false);
        return true;
    }

    public override void updateIdModels(ScenarioController sc) => Placeholder.resolve(cards, id => sc.cards[id]);

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) =>
        cards.Count > 0 && cardSide != null && cardsPlayed.accepts(cards.Distinct().Count(counts), cards.Count);

    bool counts(QV_Card card) => card.lastPlayTurn != -1 && (!stillActive || card.isActive);
}
