using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Uncovers the enemies in regions that the player chooses.</summary>
public sealed class RevealHiddenUnitsEffect : HiddenUnitsEffect
{
    public int numberRegions { get; set; }

    protected override void define(Dictionary<string, object?> record) => numberRegions = getInt32FromDict(record, "numRegions", 0);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (numberRegions < 1)
            return false;
        possibleTargets = sc.regions.toList;
        return true;
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets)
    {
        var regions = (List<QV_Region>)possibleTargets!;
        int number = Math.Min(numberRegions, regions.Count);
        return ask(
            new RegionSelectionRequest(regions, card?.side, number, number, L.str("CardsGUI_SelectTargetRegions")) { isToLook = true }
        );
    }

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (targets is not List<QV_Region> regions)
            return null;
        List<QV_Region> garrisonsSeen = [];
        foreach (var region in regions.FindAll(region => region.enabled))
        {
            sc.table.tell(new HiddenUnitsSought(card?.side, region, region.unitsEnemy(card?.side, true).withHidden()));
            foreach (var slot in region.anchorUnitsEnemy(card?.side))
                slot.stacks.setHidden(false);
            if (region.structure is not { unitCount: > 0 } structure || card?.side?.contains(structure.toStack.nation) == true)
                continue;
            structure.stacks.setHidden(false);
            garrisonsSeen.Add(region);
        }
        return review(garrisonsSeen, regions, sc);
    }
}
