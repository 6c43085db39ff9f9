namespace Orvane.App;

/// <summary>Brings a war onto the screen: a new one, a saved one, or the last one.</summary>
sealed class WarLauncher(GlobalManager program)
{
    readonly StageRoot stage = program.stage;

    /// <summary>A war is being read or its map built.</summary>
    public bool isLaunching { get; private set; }

    readonly OneAtATime asked = new();

    /// <summary>A launch counts from the first click on, with all that is asked before.</summary>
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

    /// <param name="copies">The first that is whole; the player hears it when that is not the first of all.</param>
    public Task goOnWith(params IReadOnlyList<string> copies) =>
        once(async () =>
        {
            if (program.war is { } running)
            {
                copies = [await running.autosaves.keepAside(copies[0]), .. copies.Skip(1)];
                // It is saved first: nobody loses it by looking at another one.
                if (!await program.mayLeave())
                    return;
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
        // Left before its first autosave it is still the war to go on with.
        program.remember(Path.GetFileName(taken)!, program.war!.sc.current!.match);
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

    /// <summary>Whoever plays a match with us by e-mail can be asked for another one.</summary>
    void updateKnownEmailOpponents()
    {
        if (program.scenarioCtrl.current?.match.type != Rules.MatchType.Email)
            return;
        foreach (var player in program.scenarioCtrl.players)
            if (player.matchIdentifier != "" && player.matchIdentifier != program.userProfile.userEmail)
                program.userProfile.addPBEMOpponent(player.matchIdentifier, "");
    }

    /// <summary>When its newest copy is damaged, the one before it goes on.</summary>
    public Task goOnWithLast() => once(() => goOn(ContinueButton.savesToContinue(program.userProfile), program.userProfile.lastMatchId));

    /// <summary>The running war comes onto the screen anew, just as it stands: in another language.</summary>
    public Task reopen() =>
        once(async () =>
        {
            if (program.war is not { mayBeSaved: true, sc.current: { } scenario } || !await program.mayLeave())
                return;
            string problem = "";
            // Where nothing new was written, as over a summary, that is the save which the player had opened.
            string[] saves = [PathGameData.pathToSaveDir(program.userProfile.lastSave, scenario.match), scenario.baseDirPath ?? ""];
            if (!await launch(sc => sc.launchSavedGame(saves, out problem) != null))
                tellNotLoaded(problem);
        });

    /// <summary>Reads behind the loading screen, then shows the map and lets the war begin. False: the menu is open again.</summary>
    /// <param name="isNew">There is no copy of the war yet: whoever leaves it on its first screen goes on from there.</param>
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
            // It is read while the curtain falls.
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
            if (!isNew && isOtherCopy(next))
                await next.autosaves.write(onlyCurrentPhase: false);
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

    /// <summary>Nobody may save into a match while its turns are taken in.</summary>
    async Task sitDownAt(QV_ScenarioModel scenario)
    {
        await program.emailMatches.looking;
        await program.worker(() =>
        {
            if (EmailMatch.read(scenario.match) is { } known)
                scenario.lastDatePlayed = known.lastSavedHere;
        });
    }

    /// <summary>A match by e-mail goes on with what was played last. Whoever takes up another copy than the newest
    /// autosave plays on from there, even if he leaves before anything has happened.</summary>
    static bool isOtherCopy(War war) =>
        war is { isByEmail: true, isOnlyShown: false, sc.current: { } scenario }
        && !SystemUtil.isSameOrInside(scenario.baseDirPath!, PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, scenario.match));

    void fail(string why)
    {
        Debugger.LogError(why);
        // No map will stand that would open the log.
        LOG.create(program.scenarioCtrl.current?.name ?? "no war");
        program.war?.abandon();
        program.war = null;
        GM.seatForProgram(program.withoutWar());
        program.showMainMenu();
    }

    /// <summary>The first picture of the map takes long as well: it is drawn behind the curtain. What all this has left
    /// would hold up the first frames of the war; only after two rounds the rest counts as old and is left alone.</summary>
    async Task tidyUp()
    {
        // The frame that draws it has ended when the next but one begins.
        for (int frame = 0; frame < 2; frame++)
            await stage.clock.wait(0);
        GC.Collect();
        GC.Collect();
    }

    async Task<bool> open(War next, GameSceneLoadingScreen curtain)
    {
        curtain.show(next.sc);
        var scene = new GameScene(program, next);
        // The curtain stays above the map while it is built.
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
        // Of a shared screen the flag takes the curtain's place: the map is for one person only.
        scene.seats.giveToWatcher().unawaited();
        // The first phase, which fills the bar as well, may be a second away.
        scene.hud.updateHUDInfos();
        curtain.hide();
        program.sounds.playMusic(next.sc.current!);
        scene.report.recall();
        next.begin(scene);
        return true;
    }
}
