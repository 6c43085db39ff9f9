namespace Orvane.App;

/// <summary>The saved games of this device.</summary>
static class SavedGames
{
    public const int longestName = 80;

    // Names that a save must not have. Windows does not allow folders with these names, and players may copy their saves to a computer with
    // Windows.
    static readonly HashSet<string> reserved = new(
        ["CON", "PRN", "AUX", "NUL", .. Enumerable.Range(1, 9).SelectMany(i => new[] { $"COM{i}", $"LPT{i}" })],
        StringComparer.OrdinalIgnoreCase
    );

    /// <summary>Returns the name of the save that a player wants to make with this text. Empty if such a name is not allowed.</summary>
    public static string nameOf(string typed) =>
        SystemUtil.singleName(typed.Trim()) is { } name && !PathGameData.isAutosave(name) && !reserved.Contains(name) ? name : "";

    /// <summary>Returns the wanted name. If there is already a save with this name, adds a number to it.</summary>
    public static string freeName(string wanted, QV_Match match)
    {
        wanted = string.Concat(wanted.Where(letter => SystemUtil.validateCharForFilesystem(letter) != 0));
        string name = wanted;
        for (int i = 2; Directory.Exists(PathGameData.pathToSaveDir(name, match)); i++)
            name = $"{wanted} {i}";
        return name;
    }

    /// <summary>Returns the name for a save that the player wants to make. If it is the name of a turn that was sent or received by e-mail,
    /// a number is added, so that this turn is not overwritten.</summary>
    public static string nameBesideTurns(string name, QV_Match match) =>
        PathGameData.isPBEMTurnDirName(name) ? freeName(name, match) : name;

    /// <summary>Whether both paths lead to the same save, although the name was perhaps typed with other capitals or accents. Some systems
    /// do not distinguish these. If the folder exists, but the list of folders does not contain the typed name, the contents of the saves
    /// are compared.</summary>
    public static bool isSameFolder(string typed, string save) =>
        typed == save
        || Directory.Exists(typed)
            && !Directory.GetDirectories(Path.GetDirectoryName(typed)!).Contains(typed)
            && recordIn(typed) == recordIn(save);

    static string? recordIn(string save) =>
        Path.Combine(save, PathGameData.scenarioDataFileName) is var file && File.Exists(file) ? File.ReadAllText(file) : null;

    /// <summary>Returns the folder with the saves of a war. Each match by e-mail has its own.</summary>
    public static string folderOf(QV_Match? match) => Path.GetDirectoryName(PathGameData.pathToSaveDir("Save", match)) ?? "";

    /// <summary>Returns all saves in this place, beginning with the one that was played last. Damaged saves are left out, and a warning
    /// about them is written to the log.</summary>
    public static List<SavedGame> all(QV_Match? match = null) =>
        match is { type: Rules.MatchType.Email } ? allOf(folderOf(match)) : read(savesIn(folderOf(null)));

    /// <summary>Returns the saves of all wars at this device and of all matches by e-mail.</summary>
    public static List<SavedGame> allOf(QV_UserProfile profile) =>
        [.. all(), .. (SystemUtil.getAllDirNameFromPath(profile.pathToPBEMSavesDir) ?? []).SelectMany(match => allOf(match.FullName))];

    static List<SavedGame> allOf(string matchFolder) => Directory.Exists(matchFolder) ? read(Mailbox.savesIn(matchFolder)) : [];

    static IEnumerable<string> savesIn(string folder)
    {
        if (!Directory.Exists(folder))
            return [];
        GameFolder.finishSwaps(folder);
        return (SystemUtil.getAllDirNameFromPath(folder) ?? []).Select(save => save.FullName);
    }

    static List<SavedGame> read(IEnumerable<string> folders)
    {
        string[] all = [.. folders];
        var found = new SavedGame?[all.Length];
        // Reads all saves at the same time. `Parallel.For` is used because a parallel LINQ query is slow when it runs for the first time.
        Parallel.For(0, all.Length, i => found[i] = SavedGame.read(all[i]));
        return
        [
            .. found
                .OfType<SavedGame>()
                .OrderByDescending(save => save.scenario.lastDatePlayed)
                // If two saves were made in the same second, the time at which their folders were written decides.
                .ThenByDescending(save => Directory.GetLastWriteTimeUtc(save.folder)),
        ];
    }

    /// <summary>Returns the names of the wars and matches that need one of these scenarios, as text for the
    /// player. Empty when there are none.</summary>
    public static string warsOf(ICollection<string> scenarios, QV_UserProfile profile) =>
        ChangedScenario.listed(
            allOf(profile)
                .Where(save => scenarios.Contains(save.scenario.name))
                .DistinctBy(save => save.scenario.match.id)
                .Select(save =>
                    save.isByEmail
                        ? save.scenario.match.name
                        : L.str("KeepWar_Name", scenarioOf(save).scenario?.longName ?? save.scenario.name, save.scenario.currentTurn)
                )
        );

    /// <summary>Returns the installed scenario to which a save belongs, and the sides in it. The scenario is null if it is no longer
    /// installed.</summary>
    public static (QV_ScenarioModel? scenario, NationSideController sides) scenarioOf(SavedGame save)
    {
        string folder = PathGameData.pathToScenario(save.scenario.name);
        QV_ScenarioModel? scenario = null;
        var sides = new NationSideController();
        string file = Path.Combine(folder, PathGameData.scenarioDataFileName);
        if (folder == "" || !File.Exists(file) || !ScenarioController.loadScenarioFile(file, ref scenario))
            return (null, sides);
        SystemUtil.outsideTheWar(() => DatabaseManager.load(Path.Combine(folder, PathGameData.nationsDataFileName), sides));
        // The names come from the scenario's own texts, which are loaded only while the scenario is chosen or played.
        var texts = LocalizeManager.Instance.localizedCSV2Dictionary(Path.Combine(folder, PathGameData.localizationDataFilename)) ?? [];
        scenario!.longName = texts.GetValueOrDefault(scenario.name, scenario.name);
        foreach (var side in sides)
            side.name = texts.GetValueOrDefault(side.name, side.name);
        SideLooks.prepare(scenario, sides);
        return (scenario, sides);
    }

    /// <summary>Deletes a save. Returns false when that is not possible. Throws an exception if the folder is not directly inside `parent`,
    /// so that nothing but saves can be deleted.</summary>
    public static bool delete(string folder, string parent)
    {
        if (Path.GetFullPath(Path.GetDirectoryName(folder) ?? "") != Path.GetFullPath(parent))
            throw new ArgumentException($"{folder} is no saved game.");
        SystemUtil.deleteDir(folder, recursive: true);
        return !Directory.Exists(folder);
    }
}
