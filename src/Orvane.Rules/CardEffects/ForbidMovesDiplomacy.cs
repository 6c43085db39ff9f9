using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Forbids one side to enter regions of another.</summary>
public sealed class ForbidMovesDiplomacy : CardEffect
{
    public QV_NationSide? affectedSide { get; set; }
    public QV_NationSide? forbiddenSide { get; set; }
    public ForbiddenMovesDiplomacy forbidType { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        affectedSide = Placeholder.from<QV_NationSide>(record, "side");
        forbiddenSide = Placeholder.from<QV_NationSide>(record, "target");
        forbidType = getEnumFromDict(record, "type", ForbiddenMovesDiplomacy.None);
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        affectedSide = sc.nationSides.registered(affectedSide);
        forbiddenSide = sc.nationSides.registered(forbiddenSide);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        hasDuration && affectedSide != null && forbiddenSide != null;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        place(
            [affectedSide!],
            modificator(ModificatorEffectType.FordbidMovesDiplomacy, ModificatorType.Alteration, "") with
            {
                description = $"{affectedSide!.name} cannot attack {forbiddenSide!.name}",
                refIds = [forbiddenSide.id],
                strings = [forbidType.ToString()],
            }
        );
        return [];
    }
}
