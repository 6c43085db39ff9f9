namespace Orvane.App;

/// <summary>The saved games of this device.</summary>
static class SavedGames
{
    public const int longestName = 80;

    // No folder can bear these names on Windows, and saves travel.
    static readonly HashSet<string> reserved = new(
        ["CON", "PRN", "AUX", "NUL", .. Enumerable.Range(1, 9).SelectMany(i => new[] { $"COM{i}", $"LPT{i}" })],
        StringComparer.OrdinalIgnoreCase
    );

    /// <summary>What was typed as the name of a save, or nothing when no save can be called so.</summary>
    public static string nameOf(string typed) =>
        SystemUtil.singleName(typed.Trim()) is { } name && !PathGameData.isAutosave(name) && !reserved.Contains(name) ? name : "";

    /// <summary>Like the wanted one, and no save has it yet.</summary>
    public static string freeName(string wanted, QV_Match match)
    {
        wanted = string.Concat(wanted.Where(letter => SystemUtil.validateCharForFilesystem(letter) != 0));
        string name = wanted;
        for (int i = 2; Directory.Exists(PathGameData.pathToSaveDir(name, match)); i++)
            name = $"{wanted} {i}";
        return name;
    }

    /// <summary>Where a war's saves lie: a match by e-mail has a folder of its own.</summary>
    public static string folderOf(QV_Match? match) => Path.GetDirectoryName(PathGameData.pathToSaveDir("Save", match)) ?? "";

    /// <summary>The last played first. Damaged ones are left out; the log names them.</summary>
    public static List<SavedGame> all(QV_Match? match = null) =>
        match is { type: Rules.MatchType.Email } ? allOf(folderOf(match)) : read(savesIn(folderOf(null)));

    /// <summary>Those of one's own wars, and of all matches by e-mail.</summary>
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
        // A parallel query would be compiled first, and every new war looks here.
        Parallel.For(0, all.Length, i => found[i] = SavedGame.read(all[i]));
        return
        [
            .. found
                .OfType<SavedGame>()
                .OrderByDescending(save => save.scenario.lastDatePlayed)
                // Two may be saved within one second.
                .ThenByDescending(save => Directory.GetLastWriteTimeUtc(save.folder)),
        ];
    }

    /// <summary>The wars and matches that go on only with one of these scenarios, by the names that the player knows; empty when none.</summary>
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

    /// <summary>The scenario of a save as it is installed, and its sides; none when it is not there any more.</summary>
    public static (QV_ScenarioModel? scenario, NationSideController sides) scenarioOf(SavedGame save)
    {
        string folder = PathGameData.pathToScenario(save.scenario.name);
        QV_ScenarioModel? scenario = null;
        var sides = new NationSideController();
        string file = Path.Combine(folder, PathGameData.scenarioDataFileName);
        if (folder == "" || !File.Exists(file) || !ScenarioController.loadScenarioFile(file, ref scenario))
            return (null, sides);
        scenario!.longName = ScenarioShelf.getLocalizedScenarioName(scenario);
        SystemUtil.outsideTheWar(() => DatabaseManager.load(Path.Combine(folder, PathGameData.nationsDataFileName), sides));
        return (scenario, sides);
    }

    /// <summary>False when it still stands there. Nothing but a save can be deleted.</summary>
    public static bool delete(string folder, string parent)
    {
        if (Path.GetFullPath(Path.GetDirectoryName(folder) ?? "") != Path.GetFullPath(parent))
            throw new ArgumentException($"{folder} is no saved game.");
        SystemUtil.deleteDir(folder, recursive: true);
        return !Directory.Exists(folder);
    }
}
