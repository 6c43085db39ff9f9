using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Lets the player look at the top cards of the deck, and possibly put them in another order.</summary>
public sealed class ExamineDeckEffect : CardEffect
{
    public int numberCards { get; set; }
    public bool shuffleAfter { get; set; }
    public bool playerCanReorder { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        numberCards = getInt32FromDict(record, "numCards", 0);
        shuffleAfter = getBooleanFromDict(record, "suffleAfter", false);
        playerCanReorder = getBooleanFromDict(record, "canReorder", false);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        numberCards != 0;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) =>
        [
            new(
                shuffleAfter ? CardEffectGUIFeedbackType.ExamineDeckShuffle
                    : playerCanReorder ? CardEffectGUIFeedbackType.ExamineDeckReorder
                    : CardEffectGUIFeedbackType.ExamineDeck,
                numberCards,
                this
            ),
        ];
}
