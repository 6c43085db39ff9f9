namespace Orvane.App;

/// <summary>Finds all matches by e-mail at this device, and reads turns that have arrived.</summary>
sealed class EmailMatches(GlobalManager program)
{
    readonly Mailbox mailbox = new(program.userProfile);
    readonly Dictionary<string, string> complaints = [];
    bool wereShown;

    public IReadOnlyList<EmailMatch> all { get; private set; } = [];

    /// <summary>Messages for the player about files that have arrived by e-mail but contained no new turn.</summary>
    public IEnumerable<string> notes => complaints.Values;

    public bool hasNewPBEMSaves => mailbox.hasNewPBEMSaves;

    /// <summary>Raised when turns have arrived, or when the player has seen them.</summary>
    public event Action? changed;

    /// <summary>Ends when the running search for new turns is over. Nothing may be saved into a match by e-mail before that.</summary>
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
            // Every later search for turns and every opened match waits for the end of this search, so an error in a file that has arrived
            // must not end it with an exception.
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

    /// <summary>Removes the mark for new turns from a match by e-mail, because the player has opened it.</summary>
    public void onOpened(Guid match)
    {
        if (mailbox.newPBEMMatches.Remove(match))
            changed?.Invoke();
    }

    public bool hasMatchWithName(string name) => all.Any(one => string.Equals(one.name, name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Deletes all saves of the match. Returns false when some files could not be deleted.</summary>
    public bool delete(EmailMatch match) => match.folders.Select(TurnInbox.delete).ToList().TrueForAll(isGone => isGone);

    /// <summary>Whether the save can be played at this device. In a match by e-mail, that must be the turn of the player at this device,
    /// unless the war is over: then everybody may see its end.</summary>
    public bool mayPlay(SavedGame save) =>
        !save.isByEmail || save.matchIdentifier == userEmail || save.isDecided || SharedData.pbemSkipPlayerLocalCheck;

    /// <summary>Whether the player at this device is not among the players of the match, probably because the e-mail address in the options
    /// was changed or typed differently. False if the turn was packed at this device.</summary>
    public bool isStranger(SavedGame save) => !save.isPlayedBy(userEmail) && !save.wasPackedHere;

    /// <summary>Returns a text which explains that the player's e-mail address does not belong to this match. It lists the addresses that
    /// do.</summary>
    public string aboutAddresses(SavedGame save) =>
        L.str("Email_NotYourMatch", userEmail, string.Join(", ", save.people.Where(address => address != "")));

    /// <summary>Tells the player why the save cannot be played at this device: it is somebody else's turn, or the match does not know the
    /// player's e-mail address.</summary>
    public Task tellWhoseTurn(SavedGame save, bool isMatch = false) =>
        isStranger(save) ? program.alerts.showAlert("", aboutAddresses(save), MsBoxType.ERROR).answer
        : isMatch ? program.alerts.alertCannotLoadMatchDistantPlayer(program.userProfile.pathToPBEMSavesDir)
        : program.alerts.alertCannotLoadSaveDistantPlayer();

    string userEmail => program.userProfile.userEmail;

    /// <summary>Returns the turn that the player still has to send to others. Null when the newest turn was not packed at this device, or
    /// when this player plays next.</summary>
    public TurnToSend? toSend(EmailMatch match) =>
        match.latest.wasPackedHere && (match.latest.isDecided || match.latest.matchIdentifier != userEmail)
            ? new(match.latest, match.sides, program.userProfile)
            : null;
}
