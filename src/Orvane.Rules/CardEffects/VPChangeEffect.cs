using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes the victory points of a side, once or every turn. The change can depend on how many regions the side owns, and on
/// whether certain units are in certain places.</summary>
public sealed class VPChangeEffect : CardEffect
{
    public VPChangeEffect()
    {
        canBeAppliedInBattle = true;
        instantaneous = true;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }

    public QV_NationSide? targetSide { get; set; }
    public bool whileUnitsInZone { get; set; }
    public LocationSelection? location { get; set; }

    /// <summary>How many of the selected units must be in the location.</summary>
    public OptionsCount unitsInZone { get; set; }

    public bool forRegionsOwned { get; set; }
    public MapZone? regionsToOwn { get; set; }

    /// <summary>If the change depends on the regions that the side owns, it is made once for each group of this many regions.</summary>
    public int everyNRegions { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        targetSide = Placeholder.from<QV_NationSide>(record, "targetSideId");
        whileUnitsInZone = getBooleanFromDict(record, "whileUnitsInZone", false);
        if (whileUnitsInZone && LocationSelection.from(record, "locations") is { } where)
            (location, unitsInZone) = (where, OptionsCount.from(record, "unitsOperator", "minUnitsInZone", "maxUnitsInZone"));
        forRegionsOwned = getBooleanFromDict(record, "forRegionsOwned", false);
        if (forRegionsOwned)
            (regionsToOwn, everyNRegions) = (MapZone.from(record, "regionsToOwn"), getInt32FromDict(record, "everyNRegions", 0));
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        targetSide = sc.nationSides.registered(targetSide);
        location?.updateIdModels(sc);
        regionsToOwn?.updateIdModels(sc);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        targetSide != null
        && valueChange != null
        && staysActiveImpl(sc)
        && (!forRegionsOwned || (everyNRegions >= 1 && regionsOwned() > 0));

    protected override bool staysActiveImpl(ScenarioController sc) => !whileUnitsInZone || checkUnitsInZone(sc.regions);

    public bool checkUnitsInZone(QV_RegionController regions)
    {
        if (location == null || unitSelection == null)
            return false;
        var units = unitSelection.units().toUnit();
        return unitsInZone.accepts(location.numUnitsContained(units, regions, card?.side, true), units.Count);
    }

    public int regionsOwned() => regionsToOwn?.regions(DomainType.All).Count(region => region.nationSide == targetSide) ?? 0;

    /// <summary>Returns the side's victory points after the change.</summary>
    public int computeNewVPCount()
    {
        int points = targetSide?.victoryPoints ?? 0;
        if (valueChange == null)
            return points;
        if (!forRegionsOwned)
            return valueChange.getResultingValue(points);

        // If the change is random, a new number is drawn for each group of regions.
        int groups = everyNRegions > 0 ? regionsOwned() / everyNRegions : 0;
        return points + Enumerable.Range(0, groups).Sum(_ => valueChange.getModificatorValue(points));
    }

    public void book(ScenarioController sc) => setPoints(sc, targetSide!, computeNewVPCount());

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (sc.players.with(targetSide) == null)
            return null;
        book(sc);
        return [new(CardEffectGUIFeedbackType.VPChange, this)];
    }
}
