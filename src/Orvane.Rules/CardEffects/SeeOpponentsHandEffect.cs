using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Lets the player see the cards in the hands of other sides.</summary>
public sealed class SeeOpponentsHandEffect : CardEffect
{
    public SeeOpponentsHandEffect() => possibleTargetTypes = [CardEffectTargetType.Sides];

    public List<QV_NationSide>? sides { get; set; }

    protected override void define(Dictionary<string, object?> record) => sides = createModelListFromDict(record, "sideIds", sides);

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(sides, id => sc.nationSides[id]);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        sides is { Count: > 0 };

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) =>
        [new(CardEffectGUIFeedbackType.SeeOpponentsHand, sides!.ToList(), this)];
}
