using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Uncovers units and forbids them to hide again, everywhere or in certain places.</summary>
public sealed class ForbidHiddenUnitsEffect : HiddenUnitsEffect
{
    public bool restrictLocation { get; set; }
    public LocationSelection? location { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        restrictLocation = getBooleanFromDict(record, "restrLocation", false);
        if (restrictLocation)
            location = LocationSelection.from(record, "location");
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => location?.updateIdModels(sc);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasDuration || unitSelection == null || unitSelection.units().isEmpty)
            return false;
        possibleTargets = restrictLocation ? location?.regions(card?.side)?.toList : sc.regions.toList;
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var (units, regions) = (unitSelection!.units().toUnit(), (List<QV_Region>)targets!);
        foreach (var unit in restrictLocation ? location!.removeUnitsOutside(units, sc.regions, card?.side, true) ?? [] : units)
            unit.hidden = false;

        var enabled = regions.FindAll(region => region.enabled);
        place(
            enabled,
            modificator(ModificatorEffectType.RegionForbidCamouflage, ModificatorType.Alteration, "CardModificator_FrobidCamouflage") with
            {
                refIds = units.ConvertAll(unit => unit.id),
            }
        );
        return review(enabled, regions, sc);
    }
}
