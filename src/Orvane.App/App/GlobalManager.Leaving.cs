namespace Orvane.App;

// Ends a war or the whole program. This must work at the first attempt, and no order that could be saved may be lost.
partial class GlobalManager
{
    bool isQuitting,
        hasEnded;
    Task? ending;

    public bool isLeaving { get; private set; }

    /// <summary>Leaves the war and opens the main menu. With `withSave`, saves the war first. If that fails, the player can stay in the
    /// war.</summary>
    public Task backToMainMenu(bool withSave = false) => leave(withSave);

    public Task quit()
    {
        isQuitting = true;
        return leave(withSave: true);
    }

    /// <summary>Whether the window may close at once. If a war is running, the answer is false, because leaving it takes some time. The
    /// program closes the window when that is done.</summary>
    public bool mayClose()
    {
        if (hasEnded || war == null && !isLeaving)
            return true;
        stage.loop.post(() => quit().unawaited());
        return false;
    }

    // Leaves the war, then opens the main menu or ends the program. If the player closes the window while the menu is being opened, the
    // program ends too.
    async Task leave(bool withSave)
    {
        // While another war is being loaded, opening the menu would interrupt that.
        if (isLeaving || loadingGame && !isQuitting)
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

    /// <summary>Saves the running war. If that fails, asks the player whether to leave it nevertheless. False if the player wants to
    /// stay.</summary>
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

    /// <summary>Ends the running war completely, so that nothing in it can affect the next one. If a computer player is planning, this
    /// waits until it has finished.</summary>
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

    /// <summary>Returns memory to the operating system. After a long war the program holds about three times as much as it still needs.
    /// This takes a moment, so it is done in the menu, where nothing moves.</summary>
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
