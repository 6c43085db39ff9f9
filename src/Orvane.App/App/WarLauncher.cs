namespace Orvane.App;

/// <summary>Loads a war and shows it on the screen. This can be a new war, a saved one, or the last one.</summary>
sealed class WarLauncher(GlobalManager program)
{
    readonly StageRoot stage = program.stage;

    /// <summary>Whether a war is just being loaded.</summary>
    public bool isLaunching { get; private set; }

    readonly OneAtATime asked = new();

    /// <summary>Runs a request to start or load a war. Other requests are ignored until it has ended, even while it only asks the player a
    /// question.</summary>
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

    /// <param name="copies">The folders of the save and of older copies. The first undamaged one is loaded, and the player is told if it is
    /// an older copy.</param>
    public Task goOnWith(params IReadOnlyList<string> copies) =>
        once(async () =>
        {
            if (program.war is { } running)
            {
                // Saves and leaves the running war before another one is loaded.
                if (await running.autosaves.leaveFor(copies[0]) is not { } chosen)
                    return;
                copies = [chosen, .. copies.Skip(1)];
            }
            await goOn(copies);
        });

    async Task goOn(IReadOnlyList<string> copies, Guid match = default)
    {
        if (!await new WarKeeper(program).mayBegin(copies) || !await ChangedScenario.mayGoOn(program, copies))
            return;
        string problem = "";
        string? taken = null;
        if (!await launch(sc => (taken = sc.launchSavedGame(copies, out problem, match)) != null))
        {
            tellNotLoaded(problem);
            return;
        }
        // If no autosave could be written, remember the loaded save instead, so that the menu can still offer to continue this war.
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

    /// <summary>Adds the players of this match to the player's list of opponents, so that they can be chosen for another match.</summary>
    void updateKnownEmailOpponents()
    {
        if (program.scenarioCtrl.current?.match.type != Rules.MatchType.Email)
            return;
        foreach (var player in program.scenarioCtrl.players)
            if (player.matchIdentifier != "" && player.matchIdentifier != program.userProfile.userEmail)
                program.userProfile.addPBEMOpponent(player.matchIdentifier, "");
    }

    /// <summary>Loads the war that was played last. If its newest save is damaged, an older one is loaded.</summary>
    public Task goOnWithLast() => once(() => goOn(ContinueButton.savesToContinue(program.userProfile), program.userProfile.lastMatchId));

    /// <summary>Saves the running war and loads it again, because the player has chosen another language.</summary>
    public Task reopen() =>
        once(async () =>
        {
            if (program.war is not { mayBeSaved: true, sc.current: { } scenario } || !await program.mayLeave())
                return;
            string problem = "";
            // Loads the save that was written when the war was left. If none was written, as in the summary of a turn, loads the folder
            // from which the player had opened the war.
            string[] saves = [PathGameData.pathToSaveDir(program.userProfile.lastSave, scenario.match), scenario.baseDirPath ?? ""];
            if (!await launch(sc => sc.launchSavedGame(saves, out problem) != null))
                tellNotLoaded(problem);
        });

    /// <summary>Reads a war and builds its map behind the loading screen, then starts the war. False when that failed: then the menu is
    /// open again.</summary>
    /// <param name="isNew">Whether the war has just begun. It has no save then, so it is saved in its first phase.</param>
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
            // Reads the files while the loading screen is still fading in, to save time.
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

    /// <summary>Prepares a loaded match by e-mail. Waits until all turns that have arrived are stored, because nothing may be saved into
    /// the match before that.</summary>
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
        // Opens the log file here, because it is otherwise opened only after the map has been built.
        LOG.create(program.scenarioCtrl.current?.name ?? "no war");
        program.war?.abandon();
        program.war = null;
        GM.seatForProgram(program.withoutWar());
        program.showMainMenu();
    }

    /// <summary>Draws the map for the first time while the loading screen still covers it, because that is slow. Then frees the memory that
    /// was needed only for loading, by two garbage collections. The second one makes the remaining objects count as old, so that later
    /// collections are quick.</summary>
    async Task tidyUp()
    {
        // Waits twice, because the first wait may end before the current frame has been drawn.
        for (int frame = 0; frame < 2; frame++)
            await stage.clock.wait(0);
        GC.Collect();
        GC.Collect();
    }

    async Task<bool> open(War next, GameSceneLoadingScreen curtain)
    {
        curtain.show(next.sc);
        var scene = new GameScene(program, next);
        // Keeps the loading screen in front of the map while the map is being built.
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
        // If people share the screen, the screen for the change of seats opens before the loading screen closes, so that only the right
        // player sees the map.
        scene.seats.giveToWatcher().unawaited();
        // Fills the bar above the map at once, because the first phase, which also does this, may begin a second later.
        scene.hud.updateHUDInfos();
        curtain.hide();
        program.sounds.playMusic(next.sc.current!);
        scene.report.recall();
        next.begin(scene);
        return true;
    }
}
