namespace Orvane.Rules;

/// <summary>Tests in which region and on which terrain the battle is fought.</summary>
public sealed class BattleInZoneCond : CardCondition
{
    public bool anywhere { get; private set; }
    public bool onlyOnSpecifiedTerrains { get; private set; }
    public bool notInSpecifiedLocations { get; private set; }
    public MapZone? zone { get; private set; }
    public List<QV_Terrain>? terrainTypes { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        anywhere = ParserUtil.getBooleanFromDict(parameters, "anywhere", false);
        if (!anywhere)
        {
            notInSpecifiedLocations = ParserUtil.getBooleanFromDict(parameters, "notInSpecifiedZone", false);
            zone = MapZone.from(parameters, "zone");
        }
        onlyOnSpecifiedTerrains = ParserUtil.getBooleanFromDict(parameters, "onSpecTerrains", false);
        if (onlyOnSpecifiedTerrains)
            terrainTypes = ParserUtil.createModelListFromDict<QV_Terrain>(parameters, "terrainTypes") ?? [];
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        zone?.updateIdModels(sc);
        Placeholder.resolve(terrainTypes, id => sc.terrains[id]);
    }

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc)
    {
        if (bc == null)
            return false;
        if (!anywhere && zone?.contains(bc.region) == notInSpecifiedLocations)
            return false;
        return !onlyOnSpecifiedTerrains || (bc.region?.terrain is { } terrain && terrainTypes!.Contains(terrain));
    }
}
