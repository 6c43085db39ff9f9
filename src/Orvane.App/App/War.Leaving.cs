namespace Orvane.App;

// How a war is saved and left without losing a finished move.
partial class War
{
    const float hurry = 20;
    const double longestWait = 10;

    public Autosaves autosaves { get; }

    /// <summary>Whether a person may give orders and none is being carried out.</summary>
    public bool mayBeSaved => !sc.table.isThinking && person is { isWaiting: true };

    /// <summary>Whether a save made now would continue exactly here. That is so while the war waits for orders, between two phases and
    /// between two cards. It is not so while a computer player has plans, since saves do not contain them, nor in a fight that is decided
    /// but not yet applied: it would be fought again.</summary>
    public bool isWhole => !sc.phases.isInFight && (mayBeSaved || isBetweenPhases || isAskedInPhase);

    /// <summary>Whether a person could continue from a save made now.</summary>
    public bool maySaveNow => isWhole || beginOfPhase() != null;

    // Whether the last phase has ended and nothing has happened in the next one yet.
    bool isBetweenPhases =>
        isTurning
        && loop is not { stopBeforeNext: true }
        && (sc.players.current is { isComputer: false } || sc.phases.current is ZUN_PhaseBeginTurn);

    bool isAskedInPhase => isAsking && person is { isAtWork: false } && sc.cards.cardPlayLock == 0 && !sc.phases.isInFight;

    /// <summary>Whether a person at this device has to answer a question.</summary>
    public bool isAsking { get; set; }

    /// <summary>Whether to wait for the running order before the war is left.</summary>
    bool ends => hasUnsavedOrders && running != null && !isAsking;

    /// <summary>Tells the player what happens to the war if it is left now: it is saved, or continues from an older save.</summary>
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

    /// <summary>The save from the start of the person's current phase, to be used while a card is being played. Null when there is none, or
    /// when orders have been given since.</summary>
    public SavedGame? beginOfPhase() =>
        !hasUnsavedOrders
        && autosaves.last.isWritten
        && sc is { current: { } scenario, players.current: { } player }
        && sc.isLocalHuman(player)
        && SavedGame.read(PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, scenario.match)) is { } copy
        && copy.scenario.currentTurn == scenario.currentTurn
        && copy.phase == sc.phases.currentPhaseType
        && copy.side == player.nationSide?.id
            ? copy
            : null;

    /// <summary>Whether a person at this device has done something that no save contains yet.</summary>
    public bool hasUnsavedOrders { get; set; }

    /// <summary>Whether the war is being left. Running flows may finish then, but nothing new begins.</summary>
    public bool isBeingLeft { get; private set; }

    /// <summary>Waits for the running order, then saves. The war stands still until `stay` or `leave` is called.</summary>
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
        // If no save can be made now, the one from the start of the phase is right. The summary changes nothing.
        if (!isWhole || sc.phases.current is ZUN_PhaseSummary && !hasUnsavedOrders)
            return autosaves.last;
        hasUnsavedOrders = false; // from here on `rest` stops the war
        return await autosaves.write(onlyCurrentPhase: true);
    }

    public void stay() => isBeingLeft = false;

    public async Task untilNobodyLeaves()
    {
        while (isBeingLeft)
            await program.stage.clock.wait(0);
        sc.table.leaving.ThrowIfCancellationRequested();
    }

    /// <summary>Ends all flows of the war. Planning cannot be interrupted, so this waits for it.</summary>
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
