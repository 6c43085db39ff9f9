using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes opponents discard cards that the player chooses.</summary>
public sealed class DiscardOpponentsCardsEffect : CardEffect
{
    public List<QV_NationSide>? sides { get; set; }

    /// <summary>Whether the player chooses the cards face down.</summary>
    public bool backFace { get; set; }
    public int numberDiscarded { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        sides = createModelListFromDict<QV_NationSide>(record, "sideIds");
        backFace = getBooleanFromDict(record, "hidden", false);
        numberDiscarded = getInt32FromDict(record, "number", 0);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(sides, id => sc.nationSides[id]);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        numberDiscarded != 0 && sides is { Count: > 0 };

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) =>
        [new(CardEffectGUIFeedbackType.DiscardOpponentCards, sides, numberDiscarded, backFace ? 1 : 0, this)];
}
