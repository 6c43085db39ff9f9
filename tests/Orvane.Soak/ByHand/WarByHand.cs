using System.Globalization;
using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Plays one war from its first message to the menu after its end, by random clicks and keys on what the screen shows.</summary>
sealed class WarByHand(int seed, string scenario, int lines)
{
    // Even random clicks and keys pass a phase long before this number.
    const int longestPhase = 4000,
        longestStroll = 60,
        mostStrolls = 2;

    readonly Random chance = new(seed);
    readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;
    readonly List<string> faults = [];
    readonly Dictionary<(string screen, string thing), int> used = [];
    FightsTold fights = new();
    PlayedProgram play = null!;
    BlindHand hand = null!;
    readonly RandomTalk? talk = lines > 0 ? new(new(seed)) : null;
    SuddenLeaver? leaver;
    readonly LogReader log = new();
    App.War? known;
    string place = "";
    int acts,
        actsHere,
        visits,
        strolls;
    bool isDecided;

    /// <summary>Whether all sides are played by random clicks and keys. This is so in every second war of a scenario.</summary>
    bool hasAllSeats => !isByEmail && seed / 2 % 2 == 1;

    /// <summary>Whether the computer plays the second of three sides, and the others share the screen. With keys alone such a war might not
    /// end, because the random keys load the beginning of the computer's turn again and again.</summary>
    bool hasComputerBetween => hasAllSeats && !hasKeysAlone && seed % 6 == 3;

    bool isFrench => seed / 4 % 2 == 1;
    bool hasKeysAlone => seed % 5 == 3;
    bool hasMouseAlone => seed % 5 == 4;

    /// <summary>The turn after which a long war is left, to save time.</summary>
    public int lastTurn { get; init; }

    /// <summary>Whether the war is a match by e-mail between two players. Both use this device, one after the
    /// other, each with his own address.</summary>
    public bool isByEmail { get; init; }

    App.War? war => play.program.war;

    bool hasEnded => isDecided && war == null || war?.sc.currentTurn > lastTurn || talk?.lines >= lines;

    public int run()
    {
        StageLog.warn = _ => { };
        var clock = System.Diagnostics.Stopwatch.StartNew();
        try
        {
            if (isByEmail)
            {
                begin("menu");
                goOn();
            }
            else
                begin("new", scenario);
            while (faults.Count == 0 && !hasEnded)
            {
                hand.act();
                faults.AddRange(hand.strays);
                acts++;
                look();
                // Leaving gives up an unfinished choice, for example of cards. So the war is not left any more once a phase has become long:
                // otherwise a choice of many cards might never end.
                if (
                    talk == null
                    && actsHere < longestPhase / 2
                    && (leaver ??= new(new(seed), used, isByEmail ? null : log)).leave(play) is { } fault
                )
                    faults.Add(fault);
                if (talk != null && war is { scene: not null })
                {
                    talk.say(play);
                    faults.AddRange(war?.sc.checkPlaces() ?? []);
                    look();
                }
            }
        }
        catch (Exception problem)
        {
            faults.Add(problem.ToString());
        }
        faults.AddRange(LostErrors.all().Select(error => $"Nobody has heard this error: {error}"));
        report(clock.Elapsed);
        play.Dispose();
        Directory.Delete(folder, recursive: true);
        return faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Starts the program, for the first time or again after it was left.</summary>
    void begin(params string[] words)
    {
        var stage = new StageHand(new(new NoPictures(), GameTheme.theme)) { frame = .1f, afterFrame = endFrame };
        if (seed % 3 == 0)
            stage.stage.resize(1280, 720);
        play = new(
            stage,
            program =>
            {
                // After the first start, the player may have chosen another language.
                if (visits == 0)
                    program.userProfile.language = isFrench ? SystemLanguage.French : SystemLanguage.English;
                SharedData.debugRandomSeedString = seed.ToString(CultureInfo.InvariantCulture);
                program.userProfile.pbemMode = SharedData.pbemMode = isByEmail;
            },
            folder: folder
        );
        Debugger.divert(hear);
        hand = new(stage, chance, used) { hasMouse = !hasKeysAlone, hasKeys = !hasMouseAlone };
        visits++;
        play.start(words);
        look();
    }

    /// <summary>Waits for the work on other threads. Otherwise its results would reach the stage a frame sooner or later, and the same
    /// seed would not play the same war.</summary>
    static void letWaitsEnd()
    {
        using ManualResetEventSlim others = new();
        do
        {
            others.Reset();
            ThreadPool.UnsafeQueueUserWorkItem(static done => done.Set(), others, preferLocal: false);
            others.Wait();
        } while (ThreadPool.PendingWorkItemCount > 0);
    }

    /// <summary>Looks for secrets in every frame, because on a shared screen a player must not see another one's map even for a
    /// moment.</summary>
    void endFrame()
    {
        letWaitsEnd();
        if (faults.Count == 0)
            faults.AddRange(SeatWatch.leaks(play));
    }

    void hear(LogType type, string text)
    {
        if (type is LogType.Error or LogType.Exception or LogType.Assert)
            faults.Add(text);
    }

    void look()
    {
        if (play.hasEnded)
        {
            play.hand.stage.close();
            begin();
            return;
        }
        if (war != known && war is { scene: not null })
            sitDown();
        if (war?.scene is { } scene)
            log.look(scene);
        string now = war == null ? "menu" : $"turn {war.sc.currentTurn}, {war.sc.players.current?.name}, {war.sc.phases.currentPhaseType}";
        if (now != place)
        {
            (place, actsHere) = (now, 0);
            if (war == null)
                strolls++;
            if (Environment.GetEnvironmentVariable("ORVANE_TRACE") != null)
                Console.Error.WriteLine($"{acts} {visits} {now}");
            faults.AddRange(war?.sc.checkPlaces() ?? []);
            faults.AddRange(fights.untrue());
        }
        faults.AddRange(
            play.hand.all<Label>(label => label.text.Contains("#MissingKey#"))
                .Select(label => $"{now} shows {label.text} in {placeOf(label)}")
        );
        if (acts % 3 == 0)
            faults.AddRange(leaks().Take(3));
        // If commands in the console have disabled all players, the tutorial ends without a winner, and the program leaves it at once.
        if (known?.sc.current is { outcomeType: not GameOutcomeType.None } or { isOver: true })
            isDecided = true;
        actsHere++;
        if (war == null && !isDecided && (strolls > mostStrolls || actsHere > longestStroll))
            goOn();
        else if (actsHere > longestPhase)
            faults.Add("The war sticks.");
    }

    /// <summary>Only what is visible in two frames is a leak, because a counter that has just begun to fade is
    /// still fully visible in the first.</summary>
    List<string> leaks()
    {
        List<string> found = [.. FogWatch.leaks(play)];
        if (found.Count == 0)
            return found;
        play.hand.run();
        return [.. found.Intersect(FogWatch.leaks(play))];
    }

    static string placeOf(Node? node)
    {
        List<string> above = [];
        for (; node != null; node = node.parent)
            above.Add($"{node.GetType().Name} {node.name}".Trim());
        return string.Join(" < ", above);
    }

    void sitDown()
    {
        (known, fights) = (war, new());
        war!.scene!.listeners.Add(new BookKeeper(war.sc, fights));
        if (!hasAllSeats)
            return;
        var computer = hasComputerBetween && war!.sc.players.count > 2 ? war.sc.playersInOrder.ElementAt(1) : null;
        foreach (var player in war!.sc.players)
            player.playerType = player == computer ? PlayerType.Computer : PlayerType.Human;
    }

    /// <summary>Gets the events of battles in the same way as every screen.</summary>
    sealed class BookKeeper(ScenarioController sc, FightsTold fights) : IWarListener
    {
        public Task show(IReadOnlyList<GameEvent> happened)
        {
            fights.see(sc, happened);
            return Task.CompletedTask;
        }
    }

    /// <summary>Continues the war after some time in the menus, otherwise no war would end.</summary>
    void goOn()
    {
        actsHere = 0;
        if (isByEmail)
            goOnByEmail();
        else if (play.program.canContinue)
            play.hand.play(play.program.continueWar);
        else
            play.hand.play(() => play.program.launchNewGame(scenario));
    }

    /// <summary>Continues the match by e-mail as the player whose turn it is. Begins one if there is none.</summary>
    void goOnByEmail()
    {
        var (profile, matches) = (play.program.userProfile, play.program.emailMatches);
        profile.pathToPBEMSavesDir = Directory.CreateDirectory(Path.Combine(folder, "Mail")).FullName;
        play.hand.play(matches.look);
        if (matches.all is [{ latest: var turn }, ..])
        {
            profile.userEmail = turn.matchIdentifier;
            Task launching;
            using (play.hand.stage.loop.hold())
                launching = play.program.launchSavedGame(turn.folder);
            play.hand.runUntil(
                () =>
                {
                    // There may be an autosave of the same turn beside the save that is loaded.
                    if (play.hand.stage.screens.top is KeepWarBox)
                        play.hand.click(play.hand.button(L.str("KeepWar_Drop")));
                    return launching.IsCompleted;
                },
                60,
                "the match goes on"
            );
            launching.GetAwaiter().GetResult();
            return;
        }
        // The computer plays the third side, on the device of the human player before it.
        profile.userEmail = "ann@velm.post";
        var seats = new ScenarioController { userProfile = profile };
        new NewWar(scenario).prepare(seats);
        foreach (var (player, address) in seats.players.Zip([profile.userEmail, "ben@lind.post", "ben@lind.post"]))
            player.matchIdentifier = address;
        foreach (var player in seats.players.Take(2))
            player.playerType = PlayerType.Human;
        var match = new QV_Match(Guid.NewGuid(), Guid.Empty) { type = Rules.MatchType.Email, name = "Blind" };
        play.hand.play(() => play.program.launchNewGame(new NewWar(scenario) { players = seats.players.players, match = match }));
    }

    void report(TimeSpan time)
    {
        string who =
            (
                hasComputerBetween ? "all seats but one"
                : hasAllSeats ? "all seats"
                : "one seat"
            )
            + (isFrench ? ", in French" : "")
            + (
                hasKeysAlone ? ", keys alone"
                : hasMouseAlone ? ", mouse alone"
                : ""
            );
        Console.WriteLine(
            $"{scenario} {seed}, {who}: {place}, {acts} acts, {visits} visits, {(talk == null ? "" : $"{talk.lines} lines, ")}{time.TotalSeconds:0.0} s"
        );
        if (faults.Count > 0)
        {
            Console.WriteLine(
                $"  FAULT with seed {seed} on {string.Join(" > ", play.hand.stage.screens.all.Select(screen => screen.name))}"
            );
            foreach (string fault in faults.Take(5))
                Console.WriteLine($"  {fault}");
            foreach (string line in talk?.lastLines ?? [])
                Console.WriteLine($"    > {line}");
            foreach (string act in hand.lastActs)
                Console.WriteLine($"    {act}");
        }
        foreach (var ((screen, thing), times) in used)
            Console.WriteLine($"USED\t{screen}\t{thing.Replace('\t', ' ')}\t{times}");
    }
}
