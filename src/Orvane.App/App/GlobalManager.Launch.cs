namespace Orvane.App;

// How a war comes onto the screen.
partial class GlobalManager
{
    const string firstScenario = "MarrowLine";

    /// False when the scenario cannot be read.
    static bool prepare(ScenarioController sc, NewWar chosen)
    {
        string folder = PathGameData.pathToScenario(chosen.scenario);
        if (folder == "" || !sc.loadNewScenario(folder))
            return false;
        sc.updateLocalization();
        if (!sc.loadNewPlayersSides(createPlayer: true))
            return false;
        sc.initCurrentPlayer();
        foreach (var player in sc.players)
            if (chosen.players.FirstOrDefault(one => one.nationSide?.id == player.nationSide?.id) is { } seat)
                (player.playerType, player.matchIdentifier) = (seat.playerType, seat.matchIdentifier);
            else
                player.playerType = chosen.players.Count == 0 && player == sc.players.current ? PlayerType.Human : PlayerType.Computer;
        if (chosen.match != null)
            sc.current!.match = chosen.match;
        return true;
    }

    public Task launchNewGame(string scenario) => launchNewGame(new NewWar(scenario));

    public async Task launchNewGame(NewWar chosen)
    {
        if (chosen.match is null or { type: Rules.MatchType.Local } && !await new WarKeeper(this).mayBegin())
            return;
        bool begun = await launch(sc => prepare(sc, chosen) && sc.launchNewGame());
        if (begun)
        {
            userProfile.lastScenario = chosen.scenario;
            userProfile.newGameLaunchedCount++;
            userProfile.save(true);
        }
        else
            _ = alerts.alertScenarioFailedToLoad();
    }

    public async Task launchSavedGame(string folder)
    {
        // The running war is saved first: nobody loses it by looking at another one.
        if (war != null && !await mayLeave() || !await new WarKeeper(this).mayBegin(folder))
            return;
        string problem = "";
        bool begun = await launch(sc => sc.launchSavedGame([folder], out problem) != null);
        if (!begun)
        {
            tellNotLoaded(problem);
            return;
        }
        updateKnownEmailOpponents();
        if (problem != "")
            alerts.showAlert("", problem, MsBoxType.WARNING);
    }

    void tellNotLoaded(string problem)
    {
        if (problem == "")
            _ = alerts.alertScenarioFailedToLoad();
        else
            alerts.showAlert("", problem, MsBoxType.ERROR);
    }

    /// Whoever plays a match with us by e-mail can be asked for another one.
    void updateKnownEmailOpponents()
    {
        if (scenarioCtrl.current?.match.type != Rules.MatchType.Email)
            return;
        foreach (var player in scenarioCtrl.players)
            if (player.matchIdentifier != "" && player.matchIdentifier != userProfile.userEmail)
                userProfile.addPBEMOpponent(player.matchIdentifier, "");
    }

    /// When the newest autosave is damaged, the one before it goes on.
    public async Task continueWar()
    {
        string problem = "";
        string? taken = null;
        string[] copies = [.. ContinueButton.savesToContinue(userProfile)];
        bool begun = await launch(sc => (taken = sc.launchSavedGame(copies, out problem)) != null);
        if (!begun)
            tellNotLoaded(problem);
        else if (taken != copies[0])
            problem += "\n" + string.Format(L.str("Alert_OlderAutosave_Msg"), Path.GetFileName(taken));
        if (begun && problem != "")
            alerts.showAlert("", problem, MsBoxType.WARNING);
    }

    /// Reads behind the loading screen, then shows the map and lets the war begin. False: the menu is open again.
    async Task<bool> launch(Func<ScenarioController, bool> read)
    {
        if (loadingGame || isLeaving)
            return false;
        loadingGame = true;
        try
        {
            await endWar();
            var curtain = stage.screens.pushAlone(new GameSceneLoadingScreen());
            var next = new War(this);
            GM.seatForProgram(next.sc);
            bool isWhole = false;
            // It is read while the curtain falls.
            var reading = worker(() =>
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
            war = next;
            next.autosaves.skipNext = true;
            next.sc.gameStartedEvent();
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
            loadingGame = false;
        }
    }

    void fail(string why)
    {
        Debugger.LogError(why);
        war?.abandon();
        war = null;
        GM.seatForProgram(withoutWar());
        showMainMenu();
    }

    async Task<bool> open(War next, GameSceneLoadingScreen curtain)
    {
        curtain.show(next.sc);
        var scene = new GameScene(this, next);
        // The curtain stays above the map while it is built.
        curtain.close();
        stage.screens.push(scene);
        stage.screens.push(curtain);
        if (!await scene.map.construct(curtain.setProgress))
            return false;
        LOG.create(next.sc.current!.name);
        next.sc.gameSceneLoadedEvent();
        curtain.hide();
        sounds.playMusic(next.sc.current!.name);
        scene.report.recall();
        next.begin(scene);
        return true;
    }
}
