namespace Orvane.App;

// How a war is saved and left without losing a finished move.
partial class War
{
    const float hurry = 20;
    const double longestWait = 10;

    public Autosaves autosaves { get; }

    /// <summary>A person may give orders, and none is being carried out.</summary>
    public bool mayBeSaved => !sc.table.isThinking && person is { isWaiting: true };

    /// <summary>Nothing is half done: a copy made now goes on right here. That is so between two phases and between two cards as well, but
    /// no copy holds what a computer has in mind. A fight that is decided but not yet applied would be fought again.</summary>
    public bool isWhole => !sc.phases.isInFight && (mayBeSaved || isBetweenPhases || isAskedInPhase);

    /// <summary>What a save would hold is a state that a person can go on from.</summary>
    public bool maySaveNow => isWhole || beginOfPhase() != null;

    // The last phase has ended, and of the next one nothing has happened yet.
    bool isBetweenPhases =>
        isTurning
        && loop is not { stopBeforeNext: true }
        && (sc.players.current is { isComputer: false } || sc.phases.current is ZUN_PhaseBeginTurn);

    bool isAskedInPhase => isAsking && person is { isAtWork: false } && sc.cards.cardPlayLock == 0 && !sc.phases.isInFight;

    /// <summary>Somebody here has to answer something.</summary>
    public bool isAsking { get; set; }

    /// <summary>What runs comes to its end before the war is left.</summary>
    bool ends => hasUnsavedOrders && running != null && !isAsking;

    /// <summary>What becomes of the war when it is left now, in words: it is saved, or goes on from an older copy.</summary>
    public string fateWhenLeft()
    {
        bool isKept = isWhole || ends || running == null || beginOfPhase() != null;
        var copy = isKept ? null : ContinueButton.warToContinue(program.userProfile);
        return copy == null
            ? L.str("InGameMenu_SavedBefore")
            : L.str(
                "InGameMenu_GoesOnFrom",
                copy.scenario.currentTurn,
                L.nameOf(sc.nationSides[copy.side]),
                L.str(SharedData.phaseNames[copy.phase])
            );
    }

    /// <summary>While cards are at work: the copy of the moment at which a person's phase began. Null when there is none, or when orders
    /// have been given since.</summary>
    public SavedGame? beginOfPhase() =>
        !hasUnsavedOrders && sc is { current: { } scenario, players.current: { } player } && sc.isLocalHuman(player)
            ? new[] { PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, scenario.match), scenario.baseDirPath ?? "" }
                .Where(Directory.Exists)
                .Select(SavedGame.read)
                .FirstOrDefault(copy =>
                    copy != null
                    && copy.scenario.match.id == scenario.match.id
                    && copy.scenario.currentTurn == scenario.currentTurn
                    && copy.phase == sc.phases.currentPhaseType
                    && copy.side == player.nationSide?.id
                )
            : null;

    /// <summary>A person has done something here that no copy holds yet.</summary>
    public bool hasUnsavedOrders { get; set; }

    /// <summary>What runs comes to its end, and nothing new begins.</summary>
    public bool isBeingLeft { get; private set; }

    /// <summary>Waits for the running order, then saves. Until `stay` or `leave` the war stands still.</summary>
    public async Task<SaveAnswer> saveToLeave()
    {
        isBeingLeft = true;
        var (clock, before, since) = (program.stage.clock, program.stage.clock.scale, program.stage.seconds);
        clock.scale = hurry;
        try
        {
            while (ends && !isWhole && program.stage.seconds - since < longestWait)
                if (!await clock.wait(0))
                    break;
        }
        finally
        {
            clock.scale = before;
        }
        // Elsewhere the copy made at the phase's begin is the good one.
        // The summary changes nothing.
        if (!isWhole || sc.phases.current is ZUN_PhaseSummary && !hasUnsavedOrders)
            return autosaves.last;
        hasUnsavedOrders = false; // now the war stands still
        return await autosaves.write(onlyCurrentPhase: true);
    }

    public void stay() => isBeingLeft = false;

    public async Task untilNobodyLeaves()
    {
        while (isBeingLeft)
            await program.stage.clock.wait(0);
        sc.table.leaving.ThrowIfCancellationRequested();
    }

    /// <summary>Ends every flow. The planner cannot be broken off: it is waited for.</summary>
    public async Task leave()
    {
        abandon();
        await autosaves.writing;
        while (sc.table.isThinking || running is { IsCompleted: false })
            if (!await program.stage.clock.wait(0))
                break;
        _ = running?.Exception;
        sc.gameEndedEvent();
        scene?.close();
    }

    public void abandon() => sc.table.leave();
}
