namespace Orvane.App;

// How a war and the program end: always at the first try, and never with a move lost that could be saved.
partial class GlobalManager
{
    bool isQuitting,
        hasEnded;
    Task? ending;

    public bool isLeaving { get; private set; }

    /// <summary>Ends the war, wherever it stands, and opens the menu.</summary>
    public Task backToMainMenu(bool withSave = false) => leave(withSave);

    public Task quit()
    {
        isQuitting = true;
        return leave(withSave: true);
    }

    /// <summary>The window's own button. A war is left in the frames that follow: the program then closes the window itself.</summary>
    public bool mayClose()
    {
        if (hasEnded || war == null && !isLeaving)
            return true;
        stage.loop.post(() => quit().unawaited());
        return false;
    }

    // Whoever closes the window while the menu is being opened ends the program all the same.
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

    /// <summary>Saves the running war in good order. Only when that fails the player is asked whether he leaves it all the same.</summary>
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

    /// <summary>A planner at work ends first: it touches the war's model.
    /// Then nothing of the old war is left to act on the next one.</summary>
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
            // Whatever it still had to do: who leaves a war gets out of it.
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

    /// <summary>A long war has taken three times what it needs at its end, and the system gets it back only when asked.
    /// The menu stands by then: nothing moves there that could stop for it.</summary>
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
