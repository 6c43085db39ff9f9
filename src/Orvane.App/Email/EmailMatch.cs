namespace Orvane.App;

/// <summary>A match by e-mail with what this device has of it.</summary>
sealed class EmailMatch
{
    readonly QV_Match match;
    readonly HashSet<string> read;

    /// <param name="found">Any of its saves; at least one.</param>
    public EmailMatch(QV_Match match, IReadOnlyList<SavedGame> found, bool isNew)
    {
        (this.match, this.isNew) = (match, isNew);
        (original, sides) = SavedGames.scenarioOf(found[0]);
        read = [.. found.Select(save => save.folder)];
        // Clocks differ between devices: what was sent is ordered by its turn, and only what was played since by its
        // date. A turn that was begun anew is played as well, whatever was given up for it.
        var turn = found.Where(hasTravelled).MaxBy(progress);
        var autosave = found.Where(save => save.name == PathGameData.gameAutoSaveDirName).MaxBy(date);
        saves =
        [
            .. found
                // Copies of a turn that was sent since have nothing to go on with.
                .Where(save => !isPast(save) || !PathGameData.isAutosave(save.name))
                .OrderBy(isPast)
                .ThenByDescending(save => isPast(save) ? progress(save) : default)
                .ThenBy(hasTravelled)
                .ThenByDescending(isSavedSince)
                .ThenByDescending(save => save == autosave)
                .ThenByDescending(date),
        ];

        bool isPast(SavedGame save) => turn != null && isBefore(save, turn);

        // By hand, or at another device of the same player. Clocks are set as well: its file must be newer, too.
        bool isSavedSince(SavedGame save) =>
            autosave != null
            && !PathGameData.isAutosave(save.name)
            && save.scenario.lastDatePlayed >= autosave.scenario.lastDatePlayed
            && date(save).written > date(autosave).written;
    }

    public Guid id => match.id;
    public string name => match.name;

    /// <summary>A turn has arrived that nobody has seen yet.</summary>
    public bool isNew { get; }

    /// <summary>The scenario as it is installed; null when it is missing.</summary>
    public QV_ScenarioModel? original { get; }
    public NationSideController sides { get; }

    /// <summary>The newest first.</summary>
    public IReadOnlyList<SavedGame> saves { get; }

    public SavedGame latest => saves[0];

    /// <summary>To go on with: the newest save, then older ones of the same turn in case it is damaged. An autosave that could
    /// not even be listed stands before them, so that its player hears of it. A turn that was sent is none of them.</summary>
    public IReadOnlyList<string> copies
    {
        get
        {
            string autosave = Path.Combine(Path.GetDirectoryName(latest.folder)!, PathGameData.gameAutoSaveDirName);
            bool isLost =
                Directory.Exists(autosave)
                && !read.Contains(autosave)
                && Directory.GetLastWriteTimeUtc(autosave) > Directory.GetLastWriteTimeUtc(latest.folder);
            var sameTurn = saves.Where(save => progress(save) == progress(latest)).Select(save => save.folder);
            return [.. isLost ? sameTurn.Prepend(autosave) : sameTurn];
        }
    }

    /// <summary>All of them, also those that are not shown.</summary>
    public IReadOnlyList<string> folders => match.savesPath ?? [];

    /// <summary>Two may be saved within one second.</summary>
    static (DateTime played, DateTime written) date(SavedGame save) =>
        (save.scenario.lastDatePlayed, Directory.GetLastWriteTimeUtc(save.folder));

    /// <summary>A save does not know the order in which the sides play: the scenario does.</summary>
    (int turn, int place) progress(SavedGame save) => (save.scenario.currentTurn, original?.sideOrder.IndexOf(save.side) ?? 0);

    /// <summary>It came from another device or went to one: somebody there plays next, has just lost, or sees the end of
    /// the war. Whatever else stands there is a copy that was made here.</summary>
    bool hasTravelled(SavedGame save) =>
        save.phase == GamePhaseType.BeginTurn
        && !PathGameData.isAutosave(save.name)
        && (
            save.wasPackedHere
            || save.isDecided
            || save.justLost.Any(address => address != save.matchIdentifier)
            || deviceBefore(save) != save.matchIdentifier
        );

    /// <summary>Where the turn before it was played. Who is out since the end of a round has still played in it.</summary>
    string? deviceBefore(SavedGame save)
    {
        var round = original?.sideOrder.FindAll(save.devices.ContainsKey) ?? [];
        int place = round.IndexOf(save.side);
        return place < 0 ? null : save.devices[round[place == 0 || save.followsDefeat ? ^1 : place - 1]];
    }

    public bool isBefore(SavedGame one, SavedGame other) => progress(one).CompareTo(progress(other)) < 0;
}
