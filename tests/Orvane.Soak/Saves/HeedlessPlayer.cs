using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>A simulated player who is careless with his saves, to test that the game never loses a war. He begins, saves, loads, deletes
/// and leaves wars in any order, even in the middle of a battle. The program may be killed between any two changes to its files, and the
/// disk fails or is full at times. A "state" is one moment of a war (see `Place`). After each step, every state that the player has reached
/// must still be in some save, unless he has given it up in answer to a question. And each save must load the state that it contains. Some
/// matches by e-mail are played between two devices.</summary>
sealed partial class HeedlessPlayer : IDisposable
{
    readonly string data;
    readonly SmallDisk? disk;
    readonly Random chance;
    readonly bool isByEmail;
    readonly SuddenEnd end = new();
    readonly Device[] devices;
    Device here;
    PlayedProgram play = null!;
    string? fault;
    int orders;

    // The number of the last order in the running war.
    int lastOrder;

    string inTheWay = "";

    // Whether the war waits for an order. False while it is somewhere between two phases.
    bool isCalm = true;

    // Whether another war is being opened, so that either may be the one to continue if the program is killed.
    bool isBetweenWars;

    // Whether the player has agreed to leave the war without saving it.
    bool leavesUnsaved;

    /// <param name="disk">The folder of a disk that may be filled. Null when there is none.</param>
    public HeedlessPlayer(int seed, string? disk)
    {
        chance = new(seed);
        isByEmail = seed % 3 == 0;
        data = disk == null ? Directory.CreateTempSubdirectory("orvane").FullName : Path.Combine(disk, "data");
        this.disk = disk == null ? null : new(disk);
        devices = [.. new[] { "ann@velm.post", "ben@lind.post" }.Select(address => new Device(Path.Combine(data, address[..3]), address))];
        foreach (var device in devices)
            Directory.CreateDirectory(device.mail);
        here = devices[0];
        start();
    }

    /// <summary>Everything that the player has done, in words.</summary>
    public List<string> steps { get; } = [];

    StageHand hand => play.hand;
    GlobalManager program => play.program;
    QV_ScenarioModel? scenario => program.war?.sc.current;
    Place now => Place.of(program.war!.sc);
    bool isOver => scenario is { outcomeType: not GameOutcomeType.None };

    void start()
    {
        play = new(new(new(new NoPictures(), GameTheme.theme)) { frame = .1f, afterFrame = end.look }, prepare, folder: here.folder);
        using (hand.stage.loop.hold())
            program.start(["menu"]);
        hand.run(.5f);
    }

    void prepare(GlobalManager program)
    {
        var profile = program.userProfile;
        profile.enableAnimations = profile.enableAIAnimations = profile.showTutorialCards = false;
        (profile.userEmail, profile.pathToPBEMSavesDir) = (here.address, here.mail);
        profile.pbemMode = SharedData.pbemMode = isByEmail;
    }

    /// <summary>Plays this many steps. Returns the first fault, for example a lost state. Null when there is none.</summary>
    public string? run(int count)
    {
        for (int step = 0; step < count && fault == null && !isOver; step++)
        {
            if (chance.Next(8) == 0)
                end.plan(chance.Next(1, 80), () => here);
            try
            {
                if (program.war == null)
                    stepInMenu();
                else
                    stepInWar();
                end.look();
            }
            catch (ProgramKilled)
            {
                revive();
            }
            look();
            steps[^1] += program.war == null ? "" : $" ({now})";
        }
        return fault;
    }

    /// <summary>Starts the program again after it was killed between two changes to its files.</summary>
    void revive()
    {
        steps.Add("the program is killed while it writes");
        // If another war was being opened or the disk had failed, the menu may continue from either war, or from an older save. If the
        // player was just making a save, it may be complete although the menu does not continue from it yet.
        bool isUnsure = isBetweenWars || hasTrouble;
        isBetweenWars = false;
        program.war?.abandon();
        play.Dispose();
        disk?.empty();
        here = devices[Array.FindIndex(devices, device => device.folder == here.folder)] = end.restore();
        start();
        isUnsure |= here.writing != null;
        isCalm = false;
        forgetWar();
        if (isUnsure)
            here.last = null;
    }

    void look()
    {
        findLeft();
        fault ??= here.loss();
    }

    void stepInMenu()
    {
        var rows = playable(alsoSent: true);
        var turns = turnsToSend();
        if (here.last is { } last && !program.canContinue && turns.Count == 0)
            fault ??= $"The menu does not offer to continue {last}.{Device.told(here.rows())}";
        switch (chance.Next(10))
        {
            case < 8 when turns.Count > 0:
                visitFriend(turns);
                break;
            case < 3 when program.canContinue:
                steps.Add("continue");
                take(null, () => program.continueWar().unawaited(), here.last, SavedGames.folderOf(program.userProfile.lastMatch));
                break;
            case < 7 when rows.Count > 0:
                load(any(rows));
                break;
            case 7 when !isByEmail && rows.Count > 0:
                delete(any(rows));
                break;
            default:
                begin(chance.Next(isByEmail ? 5 : 2));
                break;
        }
    }

    /// <summary>The saves that this player may load. In a match by e-mail these are the turns of his own.</summary>
    /// <param name="alsoSent">Whether to include turns that he has already sent. The list of saves in a war warns before it loads
    /// them.</param>
    List<string> playable(bool alsoSent = false) =>
        [
            .. here.rows()
                .Where(row => row.Value != null && (!isByEmail || mayPlay(SavedGame.read(row.Key)!, alsoSent)))
                .Select(row => row.Key),
        ];

    bool mayPlay(SavedGame save, bool alsoSent)
    {
        if (!program.emailMatches.mayPlay(save))
            return false;
        if (!save.isByEmail)
            return true;
        var match = EmailMatch.read(save.scenario.match)!;
        return alsoSent ? match.saves.Any(one => one.folder == save.folder) : !match.wasSent(save);
    }

    /// <summary>Returns the archives of all turns that must still be sent to the other player.</summary>
    List<string> turnsToSend() =>
        isByEmail
            ? [.. program.emailMatches.all.Select(program.emailMatches.toSend).OfType<TurnToSend>().Select(turn => turn.archive)]
            : [];

    /// <summary>Sends these turns to the other player, and continues at his device.</summary>
    void visitFriend(List<string> turns)
    {
        var friend = devices.First(device => device.address != here.address);
        repairDisk();
        foreach (string turn in turns)
            File.Copy(turn, Path.Combine(friend.mail, Path.GetFileName(turn)), overwrite: true);
        steps.Add($"send {string.Join(", ", turns.Select(Path.GetFileName))} and go to {friend.address}");
        var sent = turns.ConvertAll(turn => Place.of(Path.ChangeExtension(turn, null)));
        // The automatic saves of a turn that has been sent are no longer needed.
        here.giveUp(place => sent.Exists(turn => turn?.isFrom(place) == true));
        play.Dispose();
        // Both devices now have a turn that is newer than the war played there last, so the test does not know from which save their menus
        // continue.
        here.last = friend.last = null;
        here = friend;
        start();
        hand.play(program.emailMatches.look);
        var rows = here.rows();
        foreach (var place in sent)
            if (rows.FirstOrDefault(row => row.Value == place).Key is { } folder)
                here.name(folder, place!.Value);
            else
                fault ??= $"{place} was sent and has not arrived.{Device.told(rows)}";
    }

    void stepInWar()
    {
        if (chance.Next(8) == 0)
            changeDisk();
        if (chance.Next(10) == 0)
            Rules.Clock.now = DateTime.UnixEpoch.AddDays(20000 + chance.Next(60));
        if (isCalm && chance.Next(5) == 0)
            if (chance.Next(2) == 0)
                rush();
            else
                fight();
        if (program.war == null)
            return;
        string saves = SavedGames.folderOf(scenario!.match);
        var rows = playable().FindAll(row => Path.GetDirectoryName(row) == saves);
        switch (chance.Next(isCalm ? 0 : 6, 12))
        {
            case < 3:
                order();
                break;
            case < 5:
                steps.Add("pass");
                pass();
                settle();
                break;
            case 5:
                save(chance.Next(2) == 0 ? "Spring" : "Winter");
                break;
            case < 9 when rows.Count > 0:
                load(any(rows));
                break;
            case 9 when rows.Count > 0 && chance.Next(3) == 0:
                delete(any(rows));
                break;
            case < 11:
                leave(closes: chance.Next(2) == 0);
                break;
            default:
                steps.Add("kill");
                program.war!.abandon();
                restart();
                break;
        }
    }

    T any<T>(List<T> all) => all[chance.Next(all.Count)];

    /// <param name="people">Who plays: 0 for this player against the computer, 1 for friends at this device, more for a friend at
    /// another device.</param>
    void begin(int people)
    {
        SharedData.debugRandomSeedString = $"{chance.Next()}";
        steps.Add(
            people == 0 ? "begin"
            : people == 1 ? "begin with a friend"
            : "begin with a friend far away"
        );
        NewWar chosen = new("Tutorial") { players = people == 0 ? [] : friends(areApart: people > 1) };
        if (isByEmail && people > 0)
            chosen = chosen with
            {
                match = new(Guid.NewGuid(), Guid.Empty) { type = Rules.MatchType.Email, name = $"Match {steps.Count}" },
            };
        take(null, () => program.launchNewGame(chosen).unawaited());
    }

    /// <summary>Returns human players for all sides. This player begins. If `areApart`, a friend on the other device plays the last
    /// side.</summary>
    IReadOnlyList<QV_Player> friends(bool areApart)
    {
        ScenarioController seats = new();
        new NewWar("Tutorial").prepare(seats);
        foreach (var player in seats.players)
            (player.playerType, player.matchIdentifier) = (PlayerType.Human, here.address);
        if (areApart)
            seats.playersInOrder.Last().matchIdentifier = devices.First(device => device.address != here.address).address;
        return seats.players.players;
    }

    public void Dispose()
    {
        end.Dispose();
        play.Dispose();
        Rules.Clock.runAgain();
        disk?.empty();
        Directory.Delete(data, recursive: true);
    }
}
