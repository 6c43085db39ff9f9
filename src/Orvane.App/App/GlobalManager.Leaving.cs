namespace Orvane.App;

// How a war and the program end: always at the first attempt, and without losing a move that could be saved.
partial class GlobalManager
{
    bool isQuitting,
        hasEnded;
    Task? ending;

    public bool isLeaving { get; private set; }

    /// <summary>Ends the war in any state, and opens the menu.</summary>
    public Task backToMainMenu(bool withSave = false) => leave(withSave);

    public Task quit()
    {
        isQuitting = true;
        return leave(withSave: true);
    }

    /// <summary>Whether the window may close at once. Leaving a war takes several frames, so the
    /// window then stays open, and the program closes it afterwards.</summary>
    public bool mayClose()
    {
        if (hasEnded || war == null && !isLeaving)
            return true;
        stage.loop.post(() => quit().unawaited());
        return false;
    }

    // If the window is closed while the menu is being opened, the program still ends.
    async Task leave(bool withSave)
    {
        if (isLeaving)
            return;
        isLeaving = true;
        try
        {
            if (withSave && !await mayLeave())
            {
                isQuitting = false;
                return;
            }
            await endWar();
        }
        finally
        {
            isLeaving = false;
        }
        if (isQuitting)
            end();
        else
            openMenuAfterWar();
    }

    /// <summary>Saves the running war. Only if that fails is the player asked whether to leave it all the same.</summary>
    public async Task<bool> mayLeave()
    {
        if (war is not { } running)
            return true;
        using var _ = running.scene?.map.holdInput();
        try
        {
            return await running.saveToLeave() is not { problem: { } problem }
                || await alerts
                    .showAlert(
                        L.str("Alert_AutosaveFailed_Title"),
                        $"{L.str("Alert_ConfirmQuitGameWithoutSave_Msg")}\n{problem}",
                        MsBoxType.QUESTION,
                        act: "MainMenu_Leave"
                    )
                    .answer;
        }
        finally
        {
            running.stay();
        }
    }

    public Task endWar() => ending is { IsCompleted: false } ? ending : ending = endRunningWar();

    /// <summary>Waits for a planning computer player, which uses the war's model. After that, nothing of the
    /// old war can affect the next one.</summary>
    async Task endRunningWar()
    {
        if (war is not { } old)
            return;
        old.scene?.stop();
        try
        {
            await old.leave();
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            // Errors while the war is being closed are only logged, because the player must be able to leave the war in any case.
            Debugger.LogException(problem);
        }
        war = null;
        achievements.push();
        sounds.clearAudioClips();
        GM.seatForProgram(withoutWar(old.sc.current?.name ?? ""));
    }

    void openMenuAfterWar()
    {
        if (userProfile is { completedScenariosCurrentVersion: >= 3, reviewRequestedForCurrentVersion: false })
            userProfile.reviewRequestedForCurrentVersion = true;
        showMainMenu();
        giveMemoryBack().unawaited();
        tellOfSentTurn().unawaited();
    }

    /// <summary>A long war takes three times the memory that it still needs at its end, and the system gets it back only when asked. That
    /// takes a moment, so it is done in the menu, where nothing moves.</summary>
    async Task giveMemoryBack()
    {
        for (int frame = 0; frame < 2; frame++)
            await stage.clock.wait(0);
        if (war == null)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    void end()
    {
        hasEnded = true;
        try
        {
            userProfile.save(true);
        }
        finally
        {
            SharedData.randomLog?.closeLogFile();
            endProgram();
        }
    }
}
