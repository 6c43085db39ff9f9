namespace Orvane.App;

/// Takes in the turns that have arrived by e-mail, and knows all matches of this device.
sealed class EmailMatches(GlobalManager program)
{
    readonly HashSet<Guid> unseen = [];
    readonly Dictionary<string, string> complaints = [];
    bool wereShown;

    public IReadOnlyList<EmailMatch> all { get; private set; } = [];

    /// What the player must know about archives that brought no new turn.
    public IEnumerable<string> notes => complaints.Values;

    public bool hasNewPBEMSaves => unseen.Count > 0;

    /// Turns have arrived, or were seen.
    public event Action? changed;

    /// The running look: nobody may save into a match meanwhile.
    public Task looking { get; private set; } = Task.CompletedTask;

    public Task look() => looking = lookAfter(looking);

    async Task lookAfter(Task before)
    {
        await before;
        await program.worker(() =>
        {
            try
            {
                read();
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                Debugger.LogWarning($"The folder for matches by e-mail cannot be read: {problem.Message}");
            }
        });
        changed?.Invoke();
    }

    void read()
    {
        if (wereShown)
            complaints.Clear();
        wereShown = false;
        var sc = program.withoutWar();
        var matches = sc.updateEmailMatches() ?? [];
        unseen.UnionWith(sc.newPBEMMatches ?? []);
        all =
        [
            .. matches
                .Select(match => (match, saves: (match.savesPath ?? []).Select(SavedGame.read).OfType<SavedGame>().ToList()))
                .Where(found => found.saves.Count > 0)
                .Select(found => new EmailMatch(found.match, found.saves, unseen.Contains(found.match.id)))
                .OrderByDescending(match => match.latest.scenario.lastDatePlayed),
        ];
        foreach (var turn in sc.arrivedTurns)
            if (complaintAbout(turn) is { } complaint)
                complaints[turn.archive] = L.str(complaint, turn.archive);
    }

    string? complaintAbout(ArrivedTurn turn) =>
        turn.arrival switch
        {
            TurnArrival.Known => "Email_Known",
            TurnArrival.Damaged => "Email_Damaged",
            TurnArrival.NoTurn => "Email_NoTurn",
            TurnArrival.NotStored => "Email_NotStored",
            _ => complaintAboutNew(turn.save),
        };

    string? complaintAboutNew(string? folder)
    {
        if (all.FirstOrDefault(match => match.saves.Any(save => save.folder == folder)) is not { } match)
            return null;
        return !match.latest.isPlayedBy(program.userProfile.userEmail) ? "Email_NotYours"
            : match.isBefore(match.saves.First(save => save.folder == folder), match.latest) ? "Email_Older"
            : null;
    }

    public void onNewPBEMSavesDisplayed()
    {
        wereShown = true;
        unseen.Clear();
        changed?.Invoke();
    }

    public bool hasMatchWithName(string name) => all.Any(one => string.Equals(one.name, name, StringComparison.OrdinalIgnoreCase));

    /// False when something of it still stands there.
    public bool delete(EmailMatch match)
    {
        bool isGone = true;
        foreach (string folder in match.folders)
        {
            SystemUtil.deleteDir(folder, recursive: true);
            SystemUtil.deleteFile(folder + SharedData.zipFileExtension);
            isGone &= !Directory.Exists(folder);
        }
        return isGone;
    }
}
