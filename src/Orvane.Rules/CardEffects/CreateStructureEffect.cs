using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Builds a structure that is not on the map yet.</summary>
public sealed class CreateStructureEffect : CardEffect
{
    public QV_Structure? structure { get; set; }
    public bool destMustBeControlled { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        structure = Placeholder.from<QV_Structure>(record, "structId");
        destMustBeControlled = getBooleanFromDict(record, "destMustBeControlled", false);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => structure = sc.structures.registered(structure);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (structure == null || sc.regions.withStructure(structure) != null)
            return false;
        possibleTargets = regionSelection
            ?.regions(DomainType.All)
            .toList.FindAll(region =>
                region is { structuresAnchor: not null, hasStructure: false } && (!destMustBeControlled || region.isAllied(card?.side))
            );
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) =>
        chooseRegion((List<QV_Region>)possibleTargets!, getRequestMessage("CardsGUI_SelectRegionForStructure", structure!.name));

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (targets is not List<QV_Region> { Count: > 0 } regions || regions[0].structuresAnchor is not { } slot)
            return null;
        (slot.structure, slot.enabled) = (structure, true);
        structure!.nation = regions[0].nation;
        return [new(CardEffectGUIFeedbackType.CreateStructure, new List<QV_Structure> { structure }, this)];
    }
}
