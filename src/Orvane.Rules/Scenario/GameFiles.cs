namespace Orvane.Rules;

/// <summary>The data files of a scenario and of a saved game, as they are named in their folder.</summary>
public static class GameFiles
{
    public static readonly string scenario = named(PathGameData.scenarioDataFileName);
    public static readonly string regions = named(PathGameData.regionsDataFilename);
    public static readonly string nations = named(PathGameData.nationsDataFileName);
    public static readonly string players = named(PathGameData.playersDataFileName);
    public static readonly string units = named(PathGameData.unitsDataFileName);
    public static readonly string structures = named(PathGameData.structuresDataFilename);
    public static readonly string theatres = named(PathGameData.theatersDataFileName);
    public static readonly string cards = named(PathGameData.cardsDataFileName);
    public static readonly string terrainTypes = named(PathGameData.terrainsDataFileName);
    public static readonly string phases = named(PathGameData.phasesDataFileName);
    public static readonly string stats = named(PathGameData.statisticsDataFileName);

    /// <summary>What every save holds; the statistics join once there are any.</summary>
    public static readonly string[] ofEverySave =
        [regions, scenario, nations, players, units, structures, theatres, cards, terrainTypes, phases];

    public static readonly string[] all = [.. ofEverySave, stats];

    static string named(string name) => name + PathGameData.dataFileExt;
}
