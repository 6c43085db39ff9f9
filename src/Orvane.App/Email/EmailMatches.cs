namespace Orvane.App;

/// <summary>Takes in the turns that have arrived by e-mail, and knows all matches of this device.</summary>
sealed class EmailMatches(GlobalManager program)
{
    readonly Mailbox mailbox = new(program.userProfile);
    readonly Dictionary<string, string> complaints = [];
    bool wereShown;

    public IReadOnlyList<EmailMatch> all { get; private set; } = [];

    /// <summary>What the player must know about archives that brought no new turn.</summary>
    public IEnumerable<string> notes => complaints.Values;

    public bool hasNewPBEMSaves => mailbox.hasNewPBEMSaves;

    /// <summary>Turns have arrived, or were seen.</summary>
    public event Action? changed;

    /// <summary>The running look: nobody may save into a match meanwhile.</summary>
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
            // Every match waits for this look: whatever has arrived there must not end it otherwise.
            catch (Exception problem) when (problem is not OutOfMemoryException)
            {
                Debugger.LogException(problem);
            }
        });
        changed?.Invoke();
    }

    void read()
    {
        if (wereShown)
            complaints.Clear();
        wereShown = false;
        var matches = mailbox.updateEmailMatches() ?? [];
        all =
        [
            .. matches
                .Select(match => (match, saves: (match.savesPath ?? []).Select(SavedGame.read).OfType<SavedGame>().ToList()))
                .Where(found => found.saves.Count > 0)
                .Select(found => new EmailMatch(found.match, found.saves, mailbox.newPBEMMatches.Contains(found.match.id)))
                .OrderByDescending(match => match.latest.scenario.lastDatePlayed),
        ];
        foreach (var turn in mailbox.arrivedTurns)
            if (complaintAbout(turn) is { } complaint)
                complaints[turn.archive] = L.str(complaint, turn.archive);
            else if (!turn.wasSeen)
                complaints.Remove(turn.archive);
    }

    string? complaintAbout(ArrivedTurn turn) =>
        turn.arrival switch
        {
            TurnArrival.Damaged => "Email_Damaged",
            TurnArrival.Replaced or TurnArrival.Foreign => null,
            TurnArrival.Known when turn.wasSeen => null,
            TurnArrival.Known => "Email_Known",
            TurnArrival.NoTurn => "Email_NoTurn",
            TurnArrival.NotStored => "Email_NotStored",
            _ => complaintAboutNew(turn.save),
        };

    string? complaintAboutNew(string? folder) =>
        all.FirstOrDefault(match => match.saves.Any(save => save.folder == folder)) is { } match
        && match.isBefore(match.saves.First(save => save.folder == folder), match.latest)
            ? "Email_Older"
            : null;

    public void onNewPBEMSavesDisplayed()
    {
        wereShown = true;
        mailbox.onNewPBEMSavesDisplayed();
        changed?.Invoke();
    }

    public bool hasMatchWithName(string name) => all.Any(one => string.Equals(one.name, name, StringComparison.OrdinalIgnoreCase));

    /// <summary>False when something of it still stands there.</summary>
    public bool delete(EmailMatch match) => match.folders.Select(TurnInbox.delete).ToList().TrueForAll(isGone => isGone);

    /// <summary>The end of a war is there for everybody who has played it.</summary>
    public bool mayPlay(SavedGame save) =>
        !save.isByEmail || save.matchIdentifier == userEmail || save.isDecided || SharedData.pbemSkipPlayerLocalCheck;

    /// <summary>Nobody in the match has this player's address: he has changed it, or it was
    /// typed otherwise. Whoever has sent a turn may have led computers alone.</summary>
    public bool isStranger(SavedGame save) => !save.isPlayedBy(userEmail) && !save.wasPackedHere;

    /// <summary>What must stand in the options, and what stands there.</summary>
    public string aboutAddresses(SavedGame save) =>
        L.str("Email_NotYourMatch", userEmail, string.Join(", ", save.people.Where(address => address != "")));

    /// <summary>Why this one cannot be played on here.</summary>
    public Task tellWhoseTurn(SavedGame save, bool isMatch = false) =>
        isStranger(save) ? program.alerts.showAlert("", aboutAddresses(save), MsBoxType.ERROR).answer
        : isMatch ? program.alerts.alertCannotLoadMatchDistantPlayer(program.userProfile.pathToPBEMSavesDir)
        : program.alerts.alertCannotLoadSaveDistantPlayer();

    string userEmail => program.userProfile.userEmail;

    /// <summary>Null when whoever comes next has sent this turn himself, or when it is this player's own.</summary>
    public TurnToSend? toSend(EmailMatch match) =>
        match.latest.wasPackedHere && (match.latest.isDecided || match.latest.matchIdentifier != userEmail)
            ? new(match.latest, match.sides, program.userProfile)
            : null;
}
