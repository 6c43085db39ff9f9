namespace Orvane.App;

// Saves and leaves a war. Orders that are being carried out are finished first, so that they are not lost.
partial class War
{
    const float hurry = 20;
    const double longestWait = 10;

    public Autosaves autosaves { get; }

    /// <summary>Whether the war is waiting for an order of a person at this device. It can be saved then.</summary>
    public bool mayBeSaved => !sc.table.isThinking && person is { isWaiting: true };

    /// <summary>Whether a war that is saved now would later continue from exactly this point. That is so while it waits for orders, between
    /// two phases and between two cards. It is not so in a fight, nor while a computer player carries out its plans, because saves do not
    /// contain these.</summary>
    public bool isWhole => !sc.phases.isInFight && (mayBeSaved || isBetweenPhases || isAskedInPhase);

    /// <summary>Whether a save made now is of use to the player: it continues either exactly here or at the start of the current
    /// phase.</summary>
    public bool maySaveNow => isWhole || beginOfPhase() != null;

    // Whether the war is between two phases: the last one has ended, and nothing has happened in the next one yet.
    bool isBetweenPhases =>
        isTurning
        && loop is not { stopBeforeNext: true }
        && (sc.players.current is { isComputer: false } || sc.phases.current is ZUN_PhaseBeginTurn);

    bool isAskedInPhase => isAsking && person is { isAtWork: false } && sc.cards.cardPlayLock == 0 && !sc.phases.isInFight;

    /// <summary>Whether a person at this device has to answer a question.</summary>
    public bool isAsking { get; set; }

    /// <summary>Whether the order that is being carried out should be finished before the war is left.</summary>
    bool ends => hasUnsavedOrders && running != null && !isAsking && !(needsPerson && scene?.phaseScreen != null);

    // Whether the open screen of the phase needs a person: to make decisions in a fight, or to send the turn of a computer player by e-mail.
    bool needsPerson => sc.phases.isInFight || isToBeSent && sc.players.current is { isComputer: true };

    /// <summary>Returns a sentence that tells the player what happens if the war is left now: either it is saved, or it can be continued
    /// only from an older save.</summary>
    public string fateWhenLeft() =>
        isWhole || ends || running == null || beginOfPhase() != null ? L.str("InGameMenu_SavedBefore") : fateWithoutSave();

    string fateWithoutSave() =>
        ContinueButton.warToContinue(program.userProfile) is not { } copy
            ? L.str("InGameMenu_SavedBefore")
            : L.str(
                "InGameMenu_GoesOnFrom",
                copy.scenario.currentTurn,
                L.nameOf(sc.nationSides[copy.side]),
                L.str(SharedData.phaseNames[copy.phase])
            );

    /// <summary>Returns the save from the beginning of the current phase. It is used if the player leaves while a card is being played.
    /// Null if there is none, or if the player has given orders since.</summary>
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

    /// <summary>Whether a person at this device has given orders that no save contains yet.</summary>
    public bool hasUnsavedOrders { get; set; }

    /// <summary>Whether the player is just leaving the war. Actions that have begun may finish then, but no new ones begin.</summary>
    public bool isBeingLeft { get; private set; }

    /// <summary>Waits until the current order has been carried out, and saves the war. After that nothing happens in it until `stay` or
    /// `leave` is called.</summary>
    public async Task<SaveAnswer> saveToLeave()
    {
        isBeingLeft = true;
        hasGoneOn = ends && !isWhole;
        var cover = program.stage.screens.push(new LeavingScreen(hidesWar: hasGoneOn));
        try
        {
            if (hasGoneOn)
                await finishOrders();
            // The order needs a decision of the player, for example the target of a card. The player has been told that the war is saved, so
            // he must be asked again.
            if (hasGoneOn && !isWhole && hasUnsavedOrders)
                return new(false, fateWithoutSave());
            // If the war cannot be saved in its present state, the player continues from the last autosave. During the summary of a turn
            // nothing changes, so the last autosave is enough there too, unless writing it has failed.
            if (!isWhole || sc.phases.current is ZUN_PhaseSummary && !hasUnsavedOrders && autosaves.last.problem == null)
                return autosaves.last;
            hasUnsavedOrders = false; // from here on `rest` stops the war
            return await autosaves.write(onlyCurrentPhase: true);
        }
        finally
        {
            cover.close();
        }
    }

    // Whether orders had to be finished when the player chose to leave.
    bool hasGoneOn;

    /// <summary>Lets the war go on until it can be saved. Nobody has to press a button for that: screens that only show something are closed
    /// at once.</summary>
    async Task finishOrders()
    {
        var (clock, before, since) = (program.stage.clock, program.stage.clock.scale, program.stage.seconds);
        clock.scale = hurry;
        try
        {
            while (ends && !isWhole && program.stage.seconds - since < longestWait)
            {
                scene?.closeNews();
                if (!await clock.wait(0))
                    break;
            }
        }
        finally
        {
            clock.scale = before;
        }
        // If the player stays after all, the next player at a shared screen must still be asked to take the seat.
        if (!isAsking)
            scene?.seats.giveBack().unawaited();
    }

    public void stay() => isBeingLeft = false;

    public async Task untilNobodyLeaves()
    {
        while (isBeingLeft)
            await program.stage.clock.wait(0);
        sc.table.leaving.ThrowIfCancellationRequested();
    }

    /// <summary>Ends everything that still runs in the war. A computer player cannot be interrupted while it is planning, so this waits
    /// until it has finished.</summary>
    public async Task leave()
    {
        var cover = program.stage.screens.push(new LeavingScreen(hidesWar: hasGoneOn));
        abandon();
        await autosaves.writing;
        while (sc.table.isThinking || running is { IsCompleted: false })
            if (!await program.stage.clock.wait(0))
                break;
        _ = running?.Exception;
        sc.gameEndedEvent();
        scene?.close();
        cover.close();
    }

    public void abandon() => sc.table.leave();
}
