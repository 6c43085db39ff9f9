namespace Orvane.Rules;

/// <summary>Tests how many of the selected units are on the map, anywhere or in certain places.</summary>
public sealed class UnitExistenceCond : CardCondition
{
    public UnitSelection? unitSelection { get; private set; }
    public OptionsCount numberUnits { get; private set; }
    public bool withLocationCondition { get; private set; }
    public LocationType locationType { get; private set; }
    public List<QV_Structure>? locationStructures { get; private set; }
    public MapZone? locationZone { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        unitSelection = UnitSelection.from(parameters, "unitSelection");
        numberUnits = OptionsCount.from(parameters, "operator", "minNumUnits", "maxNumUnits");
        withLocationCondition = ParserUtil.getBooleanFromDict(parameters, "withLocCondition", false);
        if (!withLocationCondition)
            return true;

        locationType = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "locType", ""), LocationType.None);
        if (locationType == LocationType.Structures)
            locationStructures = ParserUtil.createModelListFromDict<QV_Structure>(parameters, "structureIds");
        if (locationType == LocationType.Regions)
            locationZone = MapZone.from(parameters, "zone");
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        unitSelection?.updateIdModels(sc);
        Placeholder.resolve(locationStructures, id => sc.structures[id]);
        locationZone?.updateIdModels(sc);
    }

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc)
    {
        if (unitSelection == null)
            return false;
        if (locationType == LocationType.Structures && locationStructures == null)
            return false;
        var selected = unitSelection.units().toUnit();
        return numberUnits.accepts(selected.Count(unit => counts(unit, sc)), selected.Count);
    }

    bool counts(QV_Unit unit, ScenarioController sc)
    {
        if (sc.regions.regionWith(unit, true, false) is not { } region)
            return false;
        return !withLocationCondition
            || locationType switch
            {
                LocationType.Structures => sc.structures.withUnit(unit) is { } structure && locationStructures!.Contains(structure),
                LocationType.Regions => locationZone!.contains(region),
                _ => false,
            };
    }
}
