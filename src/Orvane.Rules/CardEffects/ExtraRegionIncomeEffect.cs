using System.Globalization;
using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Pays the card's side for the regions that it holds in a zone, once or every turn.</summary>
public sealed class ExtraRegionIncomeEffect : CardEffect
{
    public ExtraRegionIncomeEffect() => possibleTargetTypes = [CardEffectTargetType.Regions];

    public MapZone? zone { get; set; }
    public int extraIncome { get; set; }
    public int everyNRegions { get; set; }

    public bool isRegularIncome => spansSeveralTurns;

    protected override void define(Dictionary<string, object?> record)
    {
        if (has(record, "zone"))
            zone = MapZone.from(record, "zone");
        extraIncome = getInt32FromDict(record, "extraIncome", 0);
        everyNRegions = getInt32FromDict(record, "everyNRegions", 0);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => zone?.updateIdModels(sc);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        zone is { count: > 0 } && extraIncome >= 1 && everyNRegions >= 1;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        // The income phase reads these three texts in this order: side, amount, number of regions for which the amount is paid.
        sc.phases.the<ZUN_PhaseIncome>()
            .addModificator(
                modificator(ModificatorEffectType.ExtraRegionIncome, ModificatorType.Alteration, "CardModificator_ExtraRegionIncome") with
                {
                    refIds = zone!.regions(DomainType.All).toList.ConvertAll(region => region.id),
                    strings =
                    [
                        $"{card?.side?.id}",
                        extraIncome.ToString(CultureInfo.InvariantCulture),
                        everyNRegions.ToString(CultureInfo.InvariantCulture),
                    ],
                }
            );
        return [];
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        sc.phases.the<ZUN_PhaseIncome>().removeModificators(id, true);
        return null;
    }
}
