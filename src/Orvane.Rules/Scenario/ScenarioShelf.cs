namespace Orvane.Rules;

/// <summary>The scenarios that the menus offer: installed ones, and those of the store that are not installed. Reading them uses no
/// random numbers of the running war.</summary>
public sealed class ScenarioShelf
{
    readonly List<QV_ScenarioModel> listed = [];

    /// <summary>The names of folders whose scenario cannot be read.</summary>
    public List<string> invalidScenarios { get; } = [];

    public int count => listed.Count;
    public List<QV_ScenarioModel> availableScenarios => [.. listed];
    public QV_ScenarioModel? this[string name] => name == "" ? null : listed.Find(scenario => scenario.name == name);

    /// <summary>Lists the installed scenarios again. This runs whenever the main menu opens, so it also completes saves that were
    /// interrupted when the program last ended.</summary>
    public void updateAvailableScenarios()
    {
        GameFolder.finishSwaps(PathGameData.pathToSavesDir);
        listed.Clear();
        invalidScenarios.Clear();
        foreach (var folder in PathGameData.scenarioDirs() ?? [])
            addAvailableScenario(folder.FullName);
    }

    /// <summary>Reads the scenario in the folder and adds it at the end. It replaces a scenario with the same name.</summary>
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

    /// <summary>Removes the scenario with this name. The id is not compared, because a copy of a scenario may still have the id of the
    /// original.</summary>
    public void removeAvailableScenario(string scenarioName) => listed.RemoveAll(scenario => scenario.name == scenarioName);

    /// <summary>The name of the scenario in the player's language. Reads it from the scenario's own texts, which are not loaded while the
    /// scenario is only listed.</summary>
    public static string getLocalizedScenarioName(QV_ScenarioModel? scenario) =>
        string.IsNullOrEmpty(scenario?.baseDirPath)
            ? ""
            : LocalizeManager
                .Instance.localizedCSV2Dictionary(Path.Combine(scenario.baseDirPath, PathGameData.localizationDataFilename))
                ?.GetValueOrDefault(scenario.name)
                ?? scenario.name;
}
