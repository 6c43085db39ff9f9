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
        // Clocks differ between devices, so saves are ordered by date only from the last turn that was sent or received, and earlier ones
        // by turn. The player may have started the last turn again. Then the new attempt counts, even if the old one had got further.
        var turn = found.Where(hasTravelled).MaxBy(progress);
        lastSavedHere = found.Where(save => save.wasPackedHere || !hasTravelled(save)).Select(date).DefaultIfEmpty().Max();
        saves =
        [
            .. found
                // Autosaves of a turn that has been sent since are of no use.
                .Where(save => !isPast(save) || !PathGameData.isAutosave(save.name))
                .OrderBy(isPast)
                .ThenByDescending(save => isPast(save) ? progress(save) : default)
                .ThenBy(hasTravelled)
                .ThenByDescending(date)
                // If several saves have the same date, the others are copies of the newest autosave.
                .ThenByDescending(save => save.name == PathGameData.gameAutoSaveDirName),
        ];

        bool isPast(SavedGame save) => turn != null && isBefore(save, turn);
    }

    /// <summary>The date of the newest save that was made here. The next save must get a later one, whatever the clock says by then,
    /// because the match continues from the latest.</summary>
    public DateTime lastSavedHere { get; }

    /// <summary>Returns the match as it is in its folder, or null when no save can be read.</summary>
    public static EmailMatch? read(QV_Match match) =>
        SavedGames.all(match) is { Count: > 0 } found ? new(match, found, isNew: false) : null;

    public Guid id => match.id;
    public string name => match.name;

    /// <summary>Whether a turn has arrived that the player has not seen yet.</summary>
    public bool isNew { get; }

    /// <summary>The installed scenario. Null when it is missing.</summary>
    public QV_ScenarioModel? original { get; }
    public NationSideController sides { get; }

    /// <summary>The saves, the newest first.</summary>
    public IReadOnlyList<SavedGame> saves { get; }

    public SavedGame latest => saves[0];

    /// <summary>The saves to load from: the newest, and then others of the same turn in case it is damaged. An autosave that could not even
    /// be listed comes first, so that the player is told about it. Earlier turns, which have been sent, are not included.</summary>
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

    /// <summary>The folders of all saves, including those that are not shown.</summary>
    public IReadOnlyList<string> folders => match.savesPath ?? [];

    /// <summary>Reads only the scenario file, because the others may be damaged.</summary>
    bool isOfEarlierTurn(string save)
    {
        QV_ScenarioModel? game = null;
        return ScenarioController.loadScenarioFile(Path.Combine(save, PathGameData.scenarioDataFileName), ref game)
            && game!.currentTurn < latest.scenario.currentTurn;
    }

    static DateTime date(SavedGame save) => save.scenario.lastDatePlayed;

    /// <summary>Returns the turn, and the place of the side in the order of play, which only the scenario knows.</summary>
    (int turn, int place) progress(SavedGame save) => (save.scenario.currentTurn, original?.sideOrder.IndexOf(save.side) ?? 0);

    /// <summary>Whether the save came from another device or went to one: somebody there plays next, has just lost, or sees the end of the
    /// war. All other saves are copies that were made here.</summary>
    bool hasTravelled(SavedGame save) =>
        save.phase == GamePhaseType.BeginTurn
        && !PathGameData.isAutosave(save.name)
        && (
            save.wasPackedHere
            || save.isDecided
            || save.justLost.Any(address => address != save.matchIdentifier)
            || deviceBefore(save) != save.matchIdentifier
        );

    /// <summary>Returns the address of the player at whose device the turn before this one was played. A side that lost at the end
    /// of a round still took part in it.</summary>
    string? deviceBefore(SavedGame save)
    {
        var round = original?.sideOrder.FindAll(save.devices.ContainsKey) ?? [];
        int place = round.IndexOf(save.side);
        return place < 0 ? null : save.devices[round[place == 0 || save.followsDefeat ? ^1 : place - 1]];
    }

    /// <summary>Whether a turn that followed from this one has already been packed for another player.</summary>
    public bool wasSent(SavedGame save) => saves.Any(one => one.wasPackedHere && isBefore(save, one));

    public bool isBefore(SavedGame one, SavedGame other) => progress(one).CompareTo(progress(other)) < 0;
}
