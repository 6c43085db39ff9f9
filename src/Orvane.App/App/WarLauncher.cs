namespace Orvane.App;

/// <summary>Opens a war on the screen: a new one, a saved one or the last one.</summary>
sealed class WarLauncher(GlobalManager program)
{
    readonly StageRoot stage = program.stage;

    /// <summary>Whether a war is being read, or its map is being built.</summary>
    public bool isLaunching { get; private set; }

    readonly OneAtATime asked = new();

    /// <summary>Runs the first of several requests, and ignores the others until it has
    /// ended, even while it only asks the player something.</summary>
    Task once(Func<Task> wish) => program.isLeaving ? Task.CompletedTask : asked.run(wish);

    public Task begin(NewWar chosen) => once(() => launch(chosen));

    async Task launch(NewWar chosen)
    {
        if (chosen.match is null or { type: Rules.MatchType.Local } && !await new WarKeeper(program).mayBegin())
            return;
        string contradiction = "";
        bool begun = await launch(
            sc =>
            {
                bool isWhole = chosen.prepare(sc) && sc.launchNewGame();
                contradiction = sc.contradiction;
                return isWhole;
            },
            isNew: true
        );
        if (begun)
        {
            program.userProfile.lastScenario = chosen.scenario;
            program.userProfile.newGameLaunchedCount++;
            var write = program.userProfile.prepareSave();
            program.worker(() => write()).unawaited();
        }
        else
            program.alerts.alertScenarioFailedToLoad(contradiction).unawaited();
    }

    /// <param name="copies">The first undamaged save is loaded. The player is told if that is not the first in the list.</param>
    public Task goOnWith(params IReadOnlyList<string> copies) =>
        once(async () =>
        {
            if (program.war is { } running)
            {
                // Leaving saves the running war first, so that loading another one does not lose it.
                if (await running.autosaves.leaveFor(copies[0]) is not { } chosen)
                    return;
                copies = [chosen, .. copies.Skip(1)];
            }
            if (!await new WarKeeper(program).mayBegin(copies))
                return;
            await goOn(copies);
        });

    async Task goOn(IReadOnlyList<string> copies, Guid match = default)
    {
        if (!await ChangedScenario.mayGoOn(program, copies))
            return;
        string problem = "";
        string? taken = null;
        if (!await launch(sc => (taken = sc.launchSavedGame(copies, out problem, match)) != null))
        {
            tellNotLoaded(problem);
            return;
        }
        // If no autosave could be written, the menu must still offer this war to continue.
        if (!program.war!.autosaves.last.isWritten)
            program.remember(Path.GetFileName(taken)!, program.war.sc.current!.match);
        updateKnownEmailOpponents();
        if (taken != copies[0])
            problem += "\n" + L.str("Alert_OlderAutosave_Msg", titleOf(Path.GetFileName(taken)!));
        if (problem != "")
            program.alerts.showAlert("", problem, MsBoxType.WARNING);
    }

    static string titleOf(string save) => PathGameData.isAutosave(save) ? L.str(save) : save;

    void tellNotLoaded(string problem)
    {
        if (problem == "")
            program.alerts.alertScenarioFailedToLoad().unawaited();
        else
            program.alerts.showAlert("", problem, MsBoxType.ERROR);
    }

    /// <summary>Remembers the players of this match, so that they can be invited to another one.</summary>
    void updateKnownEmailOpponents()
    {
        if (program.scenarioCtrl.current?.match.type != Rules.MatchType.Email)
            return;
        foreach (var player in program.scenarioCtrl.players)
            if (player.matchIdentifier != "" && player.matchIdentifier != program.userProfile.userEmail)
                program.userProfile.addPBEMOpponent(player.matchIdentifier, "");
    }

    /// <summary>Continues the last war. If its newest save is damaged, an older one is used.</summary>
    public Task goOnWithLast() => once(() => goOn(ContinueButton.savesToContinue(program.userProfile), program.userProfile.lastMatchId));

    /// <summary>Saves and reloads the running war, to show it in another language.</summary>
    public Task reopen() =>
        once(async () =>
        {
            if (program.war is not { mayBeSaved: true, sc.current: { } scenario } || !await program.mayLeave())
                return;
            string problem = "";
            // First the newest save. If leaving has written none, as during the summary, the
            // war is in the folder from which the player had opened it.
            string[] saves = [PathGameData.pathToSaveDir(program.userProfile.lastSave, scenario.match), scenario.baseDirPath ?? ""];
            if (!await launch(sc => sc.launchSavedGame(saves, out problem) != null))
                tellNotLoaded(problem);
        });

    /// <summary>Reads a war behind the loading screen, shows its map and starts it. False when that
    /// failed and the menu is open again.</summary>
    /// <param name="isNew">The war has no save yet, so it is saved in its first phase.</param>
    public async Task<bool> launch(Func<ScenarioController, bool> read, bool isNew = false)
    {
        if (isLaunching || program.isLeaving)
            return false;
        isLaunching = true;
        try
        {
            await program.endWar();
            program.sounds.stopMusic();
            var curtain = stage.screens.pushAlone(new GameSceneLoadingScreen());
            var next = new War(program);
            GM.seatForProgram(next.sc);
            bool isWhole = false;
            // Reading starts while the loading screen is still fading in.
            var reading = program.worker(() =>
            {
                isWhole = read(next.sc);
                if (isWhole)
                    next.sc.rehearseSave();
            });
            await curtain.appearing;
            await reading;
            if (!isWhole)
            {
                fail("The war could not be read.");
                return false;
            }
            if (next.isByEmail)
                await sitDownAt(next.sc.current!);
            program.war = next;
            next.autosaves.skipNext = !isNew;
            next.sc.gameStartedEvent();
            next.recallOutcome();
            if (!isNew && !next.isOnlyShown)
                await next.autosaves.takeOver();
            if (await open(next, curtain))
                return true;
            fail("The scenario has no regions.");
            return false;
        }
        catch (Exception problem) when (problem is not (OutOfMemoryException or OperationCanceledException))
        {
            fail(problem.ToString());
            return false;
        }
        finally
        {
            isLaunching = false;
        }
    }

    /// <summary>Waits until incoming turns have been added to the match: nobody may save into it meanwhile.</summary>
    async Task sitDownAt(QV_ScenarioModel scenario)
    {
        await program.emailMatches.looking;
        program.emailMatches.onOpened(scenario.match.id);
        await program.worker(() =>
        {
            if (EmailMatch.read(scenario.match) is { } known)
                scenario.lastDatePlayed = known.lastSavedHere;
        });
    }

    void fail(string why)
    {
        Debugger.LogError(why);
        // The log is usually opened with the map, which will not appear now.
        LOG.create(program.scenarioCtrl.current?.name ?? "no war");
        program.war?.abandon();
        program.war = null;
        GM.seatForProgram(program.withoutWar());
        program.showMainMenu();
    }

    /// <summary>Draws the map for the first time behind the loading screen, since that takes long, and removes what
    /// loading has left in memory, which would slow down the first frames. After two collections the remaining objects
    /// count as old and are left alone.</summary>
    async Task tidyUp()
    {
        // The frame that draws the map is complete only when the next but one begins.
        for (int frame = 0; frame < 2; frame++)
            await stage.clock.wait(0);
        GC.Collect();
        GC.Collect();
    }

    async Task<bool> open(War next, GameSceneLoadingScreen curtain)
    {
        curtain.show(next.sc);
        var scene = new GameScene(program, next);
        // The loading screen stays above the map while the map is built.
        curtain.close();
        stage.screens.push(scene);
        stage.screens.push(curtain);
        var reading = program.worker(() => Foresight.read(stage, next.sc.current!));
        if (!await scene.map.construct(curtain.setProgress))
            return false;
        await reading;
        await tidyUp();
        LOG.create(next.sc.current!.name);
        next.sc.gameSceneLoadedEvent();
        // If people share the screen, the screen for the change of seats replaces the loading screen: only one person may see the map.
        scene.seats.giveToWatcher().unawaited();
        // Fills the bar above the map now. The first phase would do that too, but may begin a second later.
        scene.hud.updateHUDInfos();
        curtain.hide();
        program.sounds.playMusic(next.sc.current!);
        scene.report.recall();
        next.begin(scene);
        return true;
    }
}
