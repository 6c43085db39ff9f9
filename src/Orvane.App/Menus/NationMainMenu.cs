namespace Orvane.App;

/// <summary>The page on which the player chooses who plays each side of a new war.</summary>
sealed class NationMainMenu : ZUNMenu
{
    const int most = 3;

    readonly QV_ScenarioModel scenario;
    readonly Row rootNationList = new() { gap = 17, stretch = Stretch.Width };
    readonly Button previousNation,
        nextNation,
        start;
    readonly Label howToChoose = new(L.str("NewGame_ClickFlag")) { font = Cuts.note, color = Palette.secondary };
    readonly List<NationEntry> nationEntries = [];
    readonly TextField matchNameInput;
    readonly Row matchName;

    // Ignores further clicks on the start button while the name of a new match is being checked.
    readonly OneAtATime starting = new();
    int first;

    public NationMainMenu(GlobalManager program)
        : base(program)
    {
        scenario = program.scenarioCtrl.current ?? throw new InvalidOperationException("No scenario is chosen.");
        previousNation = new Button { children = { Icons.image("left", 18) }, clicked = () => turnTo(first - most) };
        nextNation = new Button { children = { Icons.image("right", 18) }, clicked = () => turnTo(first + most) };
        start = nextButton("battle", "", () => starting.run(onStartGamePressed).unawaited());
        matchNameInput = new("", onMatchNameChanged)
        {
            width = 290,
            stretch = Stretch.None,
            longest = 40,
            allows = letter => SystemUtil.validateCharForFilesystem(letter) != 0,
            confirmed = _ => start.click(),
        };
        matchName = new Row
        {
            gap = 12,
            children =
            {
                new Label(L.str("NewGame_MatchName")) { font = Cuts.caption },
                matchNameInput,
            },
        };
        gap = 12;
        children.Add([
            header(),
            new Row
            {
                stretch = Stretch.Both,
                gap = 30,
                children =
                {
                    new ScrollView(new Label(L.told(scenario.longDescription)) { wrap = true, lineHeight = 1.6f })
                    {
                        stretch = Stretch.Both,
                    },
                    map(),
                },
            },
            new Row
            {
                stretch = Stretch.Width,
                gap = 14,
                children =
                {
                    new Label(L.str("NewGame_WhoPlays")) { font = Cuts.heading },
                    howToChoose,
                    new Space(),
                    previousNation,
                    nextNation,
                    emailManual(),
                },
            },
            rootNationList,
            new Space(4),
            footer(backButton(), new Space(), matchName, start),
        ]);
        updateMenu();
    }

    Node header()
    {
        var briefing = new Button(Icons.path("info"), L.str("NewGame_Briefing"), () => showBriefing())
        {
            enabled = GameDocuments.descriptionOf(scenario.name) != null,
        };
        return new Column
        {
            stretch = Stretch.Width,
            gap = 2,
            children =
            {
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 16,
                    children =
                    {
                        new Label(scenario.longName ?? scenario.name) { font = Cuts.title, hasTags = false },
                        new Label(Sums.pair(L.str("GeneralStrings_Year"), scenario.startDate.date.Year))
                        {
                            font = Cuts.caption,
                            color = Palette.secondary,
                        },
                        new Space(),
                        briefing,
                    },
                },
                new Label(L.told(scenario.shortDescription))
                {
                    font = Cuts.caption.sized(16),
                    color = Palette.secondary,
                    stretch = Stretch.Width,
                    wrap = true,
                },
            },
        };
    }

    Node map()
    {
        var picture = new Image { size = new(448, 236), fit = Fit.Cover };
        picture.show(AM.pictureFile(scenario.pathToScenarioGraphx(scenario.backgroundMap)));
        return new Node
        {
            padding = 1.5f,
            anchor = Anchor.topRight,
            surface = new Flat(Palette.edge),
            children = { picture },
        };
    }

    void showBriefing()
    {
        if (GameDocuments.descriptionOf(scenario.name) is { } path)
            program.stage.screens.push(new GUIPDFScene(program, scenario.longName ?? scenario.name, path));
    }

    Button emailManual()
    {
        string title = L.str("OptionsMenu_EmailManual");
        return new(Icons.path("mail"), title, () => program.stage.screens.push(new GUIPDFScene(program, title, GameDocuments.emailManual!)))
        {
            visible = SharedData.pbemMode && GameDocuments.emailManual != null,
            look = GameTheme.button with { height = 36 },
        };
    }

    /// <summary>Creates a row for each side of the scenario, in which the player chooses who plays it.</summary>
    void updateMenu()
    {
        var sc = program.scenarioCtrl;
        sc.loadNewPlayersSides(createPlayer: true);
        sc.initCurrentPlayer();
        var players = sc.playersInOrder.ToList();
        if (sc.firstForPeople is { } person)
            person.playerType = PlayerType.Human;
        foreach (var player in players)
        {
            // The first side cannot be played by e-mail, because the player who begins the match must play the first turn.
            bool mayBeByEmail = SharedData.pbemMode && !scenario.tutorial && nationEntries.Count > 0;
            nationEntries.Add(
                new NationEntry(player, mayBeByEmail, program.userProfile.userEmail)
                {
                    onSelect = () => playAlone(player),
                    onEmailSelected = () => playByEmail(player).unawaited(),
                    changed = showChoice,
                }
            );
        }
        howToChoose.visible = players.Count(player => player.nationSide!.isForPeople) > 1;
        previousNation.visible = nextNation.visible = nationEntries.Count > most;
        turnTo(0);
        showChoice();
    }

    void turnTo(int place)
    {
        first = Math.Clamp(place, 0, Math.Max(0, nationEntries.Count - most));
        previousNation.enabled = first > 0;
        nextNation.enabled = first + most < nationEntries.Count;
        rootNationList.children.clear();
        rootNationList.children.Add(nationEntries.Skip(first).Take(most));
    }

    void playAlone(QV_Player chosen)
    {
        foreach (var entry in nationEntries)
            entry.play(entry.player == chosen ? PlayerType.Human : PlayerType.Computer);
    }

    async Task playByEmail(QV_Player player)
    {
        if (program.userProfile.userEmail == "")
            await program.alerts.alertCannotStartPBEMUserDetails();
        else if (!Directory.Exists(program.userProfile.pathToPBEMSavesDir))
            await program.alerts.alertCannotStartPBEMMissingPath();
        else
            nationEntries.Single(entry => entry.player == player).play(PlayerType.Human, byEmail: true);
    }

    void showChoice()
    {
        bool isByEmail = nationEntries.Exists(entry => entry.isByEmail);
        foreach (var entry in nationEntries)
            entry.update(withFog: isByEmail || program.userProfile.enableFogOfWar);
        var people = nationEntries.Where(entry => entry.isLocalHuman).ToList();
        matchName.visible = isByEmail;
        start.text = people is [{ player: var alone }] ? L.str("NewGame_StartAs", L.str(alone.nationSide!.name)) : L.str("NewGame_Start");
    }

    string wantedName => SystemUtil.singleName(matchNameInput.text.Trim()) ?? "";

    void onMatchNameChanged(string _) => matchNameInput.color = program.emailMatches.hasMatchWithName(wantedName) ? Palette.onceOnly : null;

    async Task onStartGamePressed()
    {
        QV_Player[] players = [.. nationEntries.Select(entry => entry.player)],
            opponents = [.. nationEntries.Where(entry => entry.isByEmail).Select(entry => entry.player)];
        QV_Match? match = null;
        if (opponents.Length > 0)
        {
            if (!await hasGoodName() || !await program.stage.screens.push(new NewPBEMGameWindow(program, opponents)).answer)
                return;
            match = new(Guid.NewGuid(), scenario.id) { type = Rules.MatchType.Email, name = wantedName };
            seatComputers(players);
        }
        await program.launchNewGame(new NewWar(scenario.name) { players = players, match = match });
    }

    async Task<bool> hasGoodName()
    {
        await program.emailMatches.look();
        bool isFree = !program.emailMatches.hasMatchWithName(wantedName);
        if (wantedName != "" && isFree)
            return true;
        await (isFree ? program.alerts.alertEnterMatchName() : program.alerts.alertMatchNameAlreadyExists());
        matchNameInput.stage?.keyboard.focusOn(matchNameInput);
        return false;
    }

    /// <summary>Decides at which device the turns of computer players are calculated. That is the device of the human player who plays
    /// before them.</summary>
    void seatComputers(IEnumerable<QV_Player> inOrder)
    {
        string address = program.userProfile.userEmail;
        foreach (var player in inOrder)
            if (player.isHuman)
                address = player.matchIdentifier;
            else
                player.matchIdentifier = address;
    }
}
