namespace Orvane.Rules;

// The scenario's files are always read from its own folder, even while a save is being played.
public partial class QV_ScenarioModel
{
    public string pathToCardsGraphx(string imageName) => PathGameData.fullnameToCardsGraphics(name, imageName);

    public string pathToTutorialGraphics(string imageName) => PathGameData.fullnameToTutorialGraphics(name, imageName);

    public string pathToNationsGraphx(string imageName) => PathGameData.fullnameToNationsGraphics(name, imageName);

    public string pathToRegionsGraphx(string imageName) => PathGameData.fullnameToRegionsGraphics(name, imageName);

    public string pathToScenarioGraphx(string imageName) => PathGameData.fullnameToScenarioGraphics(name, imageName);

    public string pathToStructuresGraphx(string imageName) => PathGameData.fullnameToStructuresGraphics(name, imageName);

    public string pathToTerrainsGraphx(string imageName) => PathGameData.fullnameToTerrainGraphics(name, imageName);

    public string pathToUnitsGraphx(string imageName) => PathGameData.fullnameToUnitsGraphics(name, imageName);

    public string fullPathScenarioAIFile => SystemUtil.combinePath(PathGameData.pathToScenario(name), PathGameData.scenarioAIFilename);

    /// <summary>The path of a file for the computer player. It is only shown in the log for developers.</summary>
    public string pathToAIProfil(string profilName)
    {
        string ofScenario = PathGameData.pathToScenarioAIDir(name) + PathGameData.dataFileExt;
        return File.Exists(ofScenario) ? ofScenario : PathGameData.pathToGameAIDir + PathGameData.dataFileExt;
    }
}
