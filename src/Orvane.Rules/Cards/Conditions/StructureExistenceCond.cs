namespace Orvane.Rules;

/// <summary>Tests how many of the listed structures are on the map, anywhere or in a zone.</summary>
public sealed class StructureExistenceCond : CardCondition
{
    public List<QV_Structure> structures { get; private set; } = [];
    public OptionsCount numberStructures { get; private set; }
    public bool withLocation { get; private set; }
    public MapZone? location { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        structures = ParserUtil.createModelListFromDict<QV_Structure>(parameters, "structIds") ?? [];
        numberStructures = OptionsCount.from(parameters, "operator", "minStruct", "maxStruct");
        withLocation = ParserUtil.getBooleanFromDict(parameters, "withLoc", false);
        if (withLocation)
            location = MapZone.from(parameters, "structLoc");
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        Placeholder.resolve(structures, id => sc.structures[id]);
        location?.updateIdModels(sc);
    }

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) =>
        numberStructures.accepts(structures.Count(structure => counts(sc.regions.withStructure(structure))), structures.Count);

    bool counts(QV_Region? region) => region != null && (!withLocation || location!.contains(region));
}
