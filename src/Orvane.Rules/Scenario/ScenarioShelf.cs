namespace Orvane.Rules;

/// <summary>The scenarios that the menus offer: the installed ones, and those of the store that are not installed. Looking at them draws
/// no chance from a war that is being played.</summary>
public sealed class ScenarioShelf
{
    readonly List<QV_ScenarioModel> listed = [];

    /// <summary>Folders that hold a scenario which cannot be read.</summary>
    public List<string> invalidScenarios { get; } = [];

    public int count => listed.Count;
    public List<QV_ScenarioModel> availableScenarios => [.. listed];
    public QV_ScenarioModel? this[string name] => name == "" ? null : listed.Find(scenario => scenario.name == name);

    /// <summary>Runs whenever the main menu opens, so a save that the last run did not finish is finished here, too.</summary>
    public void updateAvailableScenarios()
    {
        GameFolder.finishSwaps(PathGameData.pathToSavesDir);
        listed.Clear();
        invalidScenarios.Clear();
        foreach (var folder in PathGameData.scenarioDirs() ?? [])
            addAvailableScenario(folder.FullName);
    }

    /// <summary>A scenario read later takes the place of one with the same name and goes to the end.</summary>
    public void addAvailableScenario(string? dir)
    {
        if (dir == null)
            return;
        QV_ScenarioModel? scenario = null;
        if (!ScenarioController.loadScenarioFile(Path.Combine(dir, PathGameData.scenarioDataFileName), ref scenario))
        {
            invalidScenarios.Add(Path.GetFileName(Path.TrimEndingDirectorySeparator(dir)));
            return;
        }
        scenario!.scenarioDirPath = dir;
        scenario.longName = getLocalizedScenarioName(scenario);
        removeAvailableScenario(scenario.name);
        addAvailableScenario(scenario);
    }

    public bool addAvailableScenario(QV_ScenarioModel? scenario)
    {
        if (scenario == null || scenario.isStoreStub && this[scenario.name] != null)
            return false;
        listed.Add(scenario);
        return true;
    }

    public void addStubScenario(string name, int year)
    {
        if (name != "")
            addAvailableScenario(SystemUtil.outsideTheWar(() => new QV_ScenarioModel(name, storeStub: true, year)));
    }

    /// <summary>By its name alone: a copy of another scenario may still bear the other's id.</summary>
    public void removeAvailableScenario(string scenarioName) => listed.RemoveAll(scenario => scenario.name == scenarioName);

    /// <summary>By the scenario's own texts, since none of them are loaded while it is only listed.</summary>
    public static string getLocalizedScenarioName(QV_ScenarioModel? scenario) =>
        string.IsNullOrEmpty(scenario?.baseDirPath)
            ? ""
            : LocalizeManager
                .Instance.localizedCSV2Dictionary(Path.Combine(scenario.baseDirPath, PathGameData.localizationDataFilename))
                ?.GetValueOrDefault(scenario.name)
                ?? scenario.name;
}
