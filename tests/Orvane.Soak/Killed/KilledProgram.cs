using System.Diagnostics;
using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>The program that `KilledPrograms` starts and kills. It continues the war or the match in its data folder, or begins a new one,
/// and ends every phase as soon as possible. It prints which moments of the war have been loaded and saved, so that the test can check
/// after the next start that nothing is lost.</summary>
/// <param name="days">The number of days by which the program's clock is wrong.</param>
sealed class KilledProgram(string data, int days, int seed, bool isByEmail)
{
    const string match = "Killed";

    PlayedProgram play = null!;

    GlobalManager program => play.program;

    public int run()
    {
        StageLog.warn = _ => { };
        Rules.Clock.now = Rules.Clock.now.AddDays(days);
        StageHand hand = new(new(new NoPictures(), GameTheme.theme)) { frame = .1f };
        play = new(hand, prepare, threaded: true, folder: data);
        Rules.Debugger.divert(hear);
        try
        {
            using (hand.stage.loop.hold())
                program.start(["menu"]);
            while (true)
            {
                begin();
                playOn();
            }
        }
        catch (Exception problem)
        {
            say(problem.ToString().ReplaceLineEndings(" / "));
            return 1;
        }
    }

    void prepare(GlobalManager program)
    {
        var profile = program.userProfile;
        (profile.pathToPBEMSavesDir, profile.pbemMode) = (Path.Combine(data, "Mail"), SharedData.pbemMode = true);
        SharedData.debugRandomSeedString = $"{seed}";
    }

    static void hear(LogType type, string text)
    {
        if (type is LogType.Error or LogType.Exception or LogType.Assert)
            say(text.ReplaceLineEndings(" / "));
    }

    static void say(string line)
    {
        Console.WriteLine(line);
        Console.Out.Flush();
    }

    /// <summary>Runs frames until the condition is true, while other threads work.</summary>
    void waitFor(Func<bool> reached)
    {
        var clock = Stopwatch.StartNew();
        while (!reached())
        {
            play.hand.run();
            if (play.hand.stage.screens.top is KeepWarBox)
                play.hand.click(play.hand.button(L.str("KeepWar_Drop")));
            if (clock.Elapsed.TotalMinutes > 3)
                throw new TimeoutException(string.Join(", ", play.hand.stage.screens.all.Select(screen => screen.name)));
            Thread.Sleep(1);
        }
    }

    void begin()
    {
        var launch = isByEmail ? goOnByEmail() : () => program.canContinue ? program.continueWar() : program.launchNewGame("MarrowLine");
        var clock = Stopwatch.StartNew();
        Task launching;
        using (play.hand.stage.loop.hold())
            launching = launch();
        waitFor(() => program.war is { scene: not null } || launching.IsCompleted);
        if (program.war is not { scene: not null } war)
            throw new InvalidOperationException(
                $"No war: {string.Join(' ', play.hand.all<Label>().Select(label => label.text))} {launching.Exception}"
            );
        say($"AT {Moment.of(war.sc)} {clock.ElapsedMilliseconds}");
    }

    /// <summary>Returns a function that continues the match by e-mail as the player whose turn it is. If there is no match, the function
    /// begins one.</summary>
    Func<Task> goOnByEmail()
    {
        var profile = program.userProfile;
        var looking = program.emailMatches.look();
        waitFor(() => looking.IsCompleted);
        if (program.emailMatches.all.FirstOrDefault(one => one.name == match) is { latest.isDecided: false } known)
        {
            profile.userEmail = known.latest.matchIdentifier;
            return () => program.launchSavedGame(known.copies);
        }
        profile.userEmail = "ann@velm.post";
        var seats = new ScenarioController { userProfile = profile };
        new NewWar("MarrowLine").prepare(seats);
        foreach (var (player, address) in seats.players.Zip([profile.userEmail, "ben@lind.post", "ben@lind.post"]))
            player.matchIdentifier = address;
        foreach (var player in seats.players.Take(2))
            player.playerType = PlayerType.Human;
        NewWar chosen = new("MarrowLine")
        {
            players = seats.players.players,
            match = new(Guid.NewGuid(), Guid.Empty) { type = Rules.MatchType.Email, name = match },
        };
        return () => program.launchNewGame(chosen);
    }

    /// <summary>Plays until the turn is sent.</summary>
    void playOn()
    {
        while (program.war is { } war)
        {
            play.hand.run();
            if (program.war is not { scene: { } scene } || program.isLeaving)
                continue;
            if (war.sc.current!.outcomeType != GameOutcomeType.None)
            {
                say("OVER");
                Thread.Sleep(Timeout.Infinite);
            }
            play.passScreens();
            if (!scene.hud.isAwaitingPlayer)
                continue;
            // The player can act only after the save of this phase was written, so this moment must not be lost any more.
            say($"KEPT {Moment.of(war.sc)}");
            play.hand.click(scene.hud.nextPhaseButton);
        }
        waitFor(() => !program.isLeaving && play.hand.stage.screens.contains(ScreenNames.sceneNameMainMenuScene));
        while (play.hand.stage.screens.top is GUIMessageBox)
            play.hand.tap(Keys.Escape);
    }
}
