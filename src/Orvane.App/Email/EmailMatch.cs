namespace Orvane.App;

/// <summary>A match by e-mail, with its saves on this device.</summary>
sealed class EmailMatch
{
    readonly QV_Match match;
    readonly HashSet<string> listed;

    /// <param name="found">The saves of the match that could be read, at least one.</param>
    public EmailMatch(QV_Match match, IReadOnlyList<SavedGame> found, bool isNew)
    {
        (this.match, this.isNew) = (match, isNew);
        (original, sides) = SavedGames.scenarioOf(found[0]);
        listed = [.. found.Select(save => save.folder)];
        // Clocks differ between devices, so saves cannot simply be ordered by date. Saves from before the last turn that was sent or
        // received are ordered by turn, and only the later ones by date. So if the player plays a received turn once more, the match
        // continues from the newest save of that turn.
        var turn = found.Where(hasTravelled).MaxBy(progress);
        lastSavedHere = found.Where(save => save.wasPackedHere || !hasTravelled(save)).Select(date).DefaultIfEmpty().Max();
        // If the player loads a turn again after it was sent, its new autosaves are later than everything that was sent.
        var lastSent = found.Where(save => save.wasPackedHere).Select(date).DefaultIfEmpty(DateTime.MaxValue).Max();
        saves =
        [
            .. found
                // Leaves out autosaves from before a turn was sent, because nobody needs them any more.
                .Where(save => !isPast(save) || !PathGameData.isAutosave(save.name) || date(save) > lastSent)
                .OrderBy(isPast)
                .ThenByDescending(save => isPast(save) ? progress(save) : default)
                .ThenBy(hasTravelled)
                .ThenByDescending(date)
                // Several saves may have the same date, because the other autosaves are copies of the newest one. The newest one comes
                // first.
                .ThenByDescending(save => save.name == PathGameData.gameAutoSaveDirName),
        ];

        bool isPast(SavedGame save) => turn != null && isBefore(save, turn);
    }

    /// <summary>The date of the newest save of the match that was made at this device. The next save must get a later date, even if the
    /// clock has been set back, because the match continues from the save with the latest date.</summary>
    public DateTime lastSavedHere { get; }

    /// <summary>Returns the match as it is in its folder, or null when no save can be read.</summary>
    public static EmailMatch? read(QV_Match match) =>
        SavedGames.all(match) is { Count: > 0 } found ? new(match, found, isNew: false) : null;

    public Guid id => match.id;
    public string name => match.name;

    /// <summary>Whether the match has received a turn that the player has not seen yet.</summary>
    public bool isNew { get; }

    /// <summary>The installed scenario of the match. Null when it is not installed.</summary>
    public QV_ScenarioModel? original { get; }
    public NationSideController sides { get; }

    /// <summary>All saves of the match that the player can load, the newest first.</summary>
    public IReadOnlyList<SavedGame> saves { get; }

    public SavedGame latest => saves[0];

    /// <summary>The folders from which the match can be loaded, the best first: the newest save, then other saves of the same turn, in case
    /// the newest one is damaged. If the autosave is too damaged to be listed, it still comes first, so that the player is told about
    /// it.</summary>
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

    /// <summary>The folders of all saves of the match, including old autosaves that the list does not show.</summary>
    public IReadOnlyList<string> folders => match.savesPath ?? [];

    /// <summary>Whether the save belongs to an earlier turn than the newest one. Reads only the scenario file, because the other files may
    /// be damaged.</summary>
    bool isOfEarlierTurn(string save)
    {
        QV_ScenarioModel? game = null;
        return ScenarioController.loadScenarioFile(Path.Combine(save, PathGameData.scenarioDataFileName), ref game)
            && game!.currentTurn < latest.scenario.currentTurn;
    }

    static DateTime date(SavedGame save) => save.scenario.lastDatePlayed;

    /// <summary>Returns how far the war had come when it was saved: the turn, and the place of the current side in the order of
    /// play.</summary>
    (int turn, int place) progress(SavedGame save) => (save.scenario.currentTurn, original?.sideOrder.IndexOf(save.side) ?? 0);

    /// <summary>Whether the save was received from another device or packed for one. All other saves were only made for the player at this
    /// device.</summary>
    bool hasTravelled(SavedGame save) =>
        save.phase == GamePhaseType.BeginTurn
        && !PathGameData.isAutosave(save.name)
        && (
            save.wasPackedHere
            || save.isDecided
            || save.justLost.Any(address => address != save.matchIdentifier)
            || deviceBefore(save) != save.matchIdentifier
        );

    /// <summary>Returns the e-mail address of the player at whose device the previous turn was played.</summary>
    string? deviceBefore(SavedGame save)
    {
        var round = original?.sideOrder.FindAll(save.devices.ContainsKey) ?? [];
        int place = round.IndexOf(save.side);
        return place < 0 ? null : save.devices[round[place == 0 || save.followsDefeat ? ^1 : place - 1]];
    }

    /// <summary>Whether the player has already sent the turn that was played from this save.</summary>
    public bool wasSent(SavedGame save) => saves.Any(one => one.wasPackedHere && isBefore(save, one));

    public bool isBefore(SavedGame one, SavedGame other) => progress(one).CompareTo(progress(other)) < 0;
}
