using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Lets the player see the units in stacks of another side.</summary>
public sealed class ExamineOpponentStacksEffect : CardEffect
{
    public ExamineOpponentStacksEffect() => possibleTargetTypes = [CardEffectTargetType.Sides];

    public QV_NationSide? targetSide { get; set; }
    public bool allStacks { get; set; }
    public int numberOfStacks { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        targetSide = Placeholder.from<QV_NationSide>(record, "sideId");
        allStacks = getBooleanFromDict(record, "allStacks", false);
        if (!allStacks)
            numberOfStacks = getInt32FromDict(record, "numStacks", 0);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => targetSide = sc.nationSides.registered(targetSide);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        targetSide != null && (allStacks || numberOfStacks >= 1);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) =>
        [
            new(
                CardEffectGUIFeedbackType.ExamineOpponentStacks,
                new List<QV_NationSide> { targetSide! },
                allStacks ? 0 : numberOfStacks,
                this
            ),
        ];
}
