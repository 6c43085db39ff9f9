using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes whether the connection between two regions is a road, a railway, a bridge or none of these.</summary>
public sealed class SetConnectionLocomotionTypeEffect : CardEffect
{
    public SetConnectionLocomotionTypeEffect() => duration = new(CardEffectDurationType.Permanent);

    public QV_Region? region1 { get; set; }
    public QV_Region? region2 { get; set; }
    public LocomotionType newType { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        region1 = Placeholder.from<QV_Region>(record, "region1Id");
        region2 = Placeholder.from<QV_Region>(record, "region2Id");
        newType = getEnumFromDict(record, "newType", LocomotionType.None);
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        region1 = sc.regions.registered(region1);
        region2 = sc.regions.registered(region2);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        region1?.connectionWith(region2) != null;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        List<RegionConnection> way = [region1!.connectionWith(region2)!];
        place(
            way,
            modificator(ModificatorEffectType.SetLocomotionType, ModificatorType.Alteration, "CardModificator_SetLocomotionType") with
            {
                strings = [newType.ToString()],
            }
        );
        return [new(CardEffectGUIFeedbackType.SetLocomotionType, way, this)];
    }
}
