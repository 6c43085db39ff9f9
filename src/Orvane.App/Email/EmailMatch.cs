namespace Orvane.App;

/// <summary>A match by e-mail with what this device has of it.</summary>
sealed class EmailMatch
{
    readonly QV_Match match;
    readonly HashSet<string> listed;

    /// <param name="found">Any of its saves; at least one.</param>
    public EmailMatch(QV_Match match, IReadOnlyList<SavedGame> found, bool isNew)
    {
        (this.match, this.isNew) = (match, isNew);
        (original, sides) = SavedGames.scenarioOf(found[0]);
        listed = [.. found.Select(save => save.folder)];
        // Clocks differ between devices: what was sent is ordered by its turn, and only what was played since by its
        // date. A turn that was begun anew is played as well, whatever was given up for it.
        var turn = found.Where(hasTravelled).MaxBy(progress);
        lastSavedHere = found.Where(save => save.wasPackedHere || !hasTravelled(save)).Select(date).DefaultIfEmpty().Max();
        saves =
        [
            .. found
                // Copies of a turn that was sent since have nothing to go on with.
                .Where(save => !isPast(save) || !PathGameData.isAutosave(save.name))
                .OrderBy(isPast)
                .ThenByDescending(save => isPast(save) ? progress(save) : default)
                .ThenBy(hasTravelled)
                .ThenByDescending(date)
                // Others of the same moment are copies of it.
                .ThenByDescending(save => save.name == PathGameData.gameAutoSaveDirName),
        ];

        bool isPast(SavedGame save) => turn != null && isBefore(save, turn);
    }

    /// <summary>The date of the newest copy that was made here. The next one has to be later,
    /// whatever the clock says by then: the match goes on with the last.</summary>
    public DateTime lastSavedHere { get; }

    /// <summary>As it stands in its folder; null when nothing does.</summary>
    public static EmailMatch? read(QV_Match match) =>
        SavedGames.all(match) is { Count: > 0 } found ? new(match, found, isNew: false) : null;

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
            bool isLost = Directory.Exists(autosave) && !listed.Contains(autosave) && !isOfEarlierTurn(autosave);
            var sameTurn = saves.Where(save => progress(save) == progress(latest)).Select(save => save.folder);
            return [.. isLost ? sameTurn.Prepend(autosave) : sameTurn];
        }
    }

    /// <summary>All of them, also those that are not shown.</summary>
    public IReadOnlyList<string> folders => match.savesPath ?? [];

    /// <summary>Its other files may be damaged.</summary>
    bool isOfEarlierTurn(string save)
    {
        QV_ScenarioModel? game = null;
        return ScenarioController.loadScenarioFile(Path.Combine(save, PathGameData.scenarioDataFileName), ref game)
            && game!.currentTurn < latest.scenario.currentTurn;
    }

    static DateTime date(SavedGame save) => save.scenario.lastDatePlayed;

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

    /// <summary>What followed from this turn is on its way to somebody, or was.</summary>
    public bool wasSent(SavedGame save) => saves.Any(one => one.wasPackedHere && isBefore(save, one));

    public bool isBefore(SavedGame one, SavedGame other) => progress(one).CompareTo(progress(other)) < 0;
}
