using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Lets the player draw cards, or choose them from the deck.</summary>
public sealed class DrawExtraCardsEffect : CardEffect
{
    public int numberToDraw { get; set; }
    public bool chooseCards { get; set; }

    /// <summary>Whether to shuffle the deck afterwards. Only used if a human player has chosen the cards, and so has seen the
    /// deck.</summary>
    public bool shuffleAfterDraw { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        numberToDraw = getInt32FromDict(record, "numToDraw", 0);
        chooseCards = getBooleanFromDict(record, "choose", false);
        shuffleAfterDraw = getBooleanFromDict(record, "shuffleAfter", false);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        numberToDraw > 0 && sc.players.current?.deck.drawableCount > 0;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) =>
        [
            chooseCards
                ? new(CardEffectGUIFeedbackType.DrawChosenCards, numberToDraw, shuffleAfterDraw ? 1 : 0, this)
                : new(CardEffectGUIFeedbackType.DrawCards, numberToDraw, this),
        ];
}
