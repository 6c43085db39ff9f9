namespace Orvane.Rules;

/// <summary>Tests how many of the listed regions or structures a side, or one of its nations, holds.</summary>
public sealed class MapControlCond : CardCondition
{
    public QV_NationSide? nationSide { get; private set; }
    public QV_Nation? nation { get; private set; }
    public LocationType locationType { get; private set; }
    public List<QV_Structure>? structuresToControl { get; private set; }
    public MapZone? zoneToControl { get; private set; }
    public OptionsCount toControl { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        nationSide = Placeholder.from<QV_NationSide>(parameters, "sideId");
        nation = Placeholder.from<QV_Nation>(parameters, "nationId");
        locationType = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "locType", ""), LocationType.None);
        if (locationType == LocationType.Structures)
            structuresToControl = ParserUtil.createModelListFromDict<QV_Structure>(parameters, "structures");
        if (locationType == LocationType.Regions)
            zoneToControl = MapZone.from(parameters, "zone");
        toControl = OptionsCount.from(parameters, "operator", "minControlled", "maxControlled");
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        nationSide = sc.nationSides.registered(nationSide);
        if (nation != null)
            nation = sc.nationSides.nationFor(nation.id);
        Placeholder.resolve(structuresToControl, id => sc.structures[id]);
        zoneToControl?.updateIdModels(sc);
    }

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc)
    {
        if (nationSide == null)
            return false;
        if (structuresToControl != null)
            return toControl.accepts(structuresToControl.Count(isHeld), structuresToControl.Count);
        if (zoneToControl == null)
            return false;
        var regions = zoneToControl.regions(DomainType.All);
        return toControl.accepts(regions.Count(isHeld), regions.count);
    }

    bool isHeld(QV_Structure structure) => nation != null ? nation.Equals(structure.nation) : nationSide!.contains(structure.nation);

    bool isHeld(QV_Region region) => nation != null ? nation.Equals(region.nation) : nationSide!.contains(region);
}
