using System.IO.Compression;
using System.Text.RegularExpressions;
using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>A player of matches by e-mail, who has a device of his own: a data folder and a folder for matches.</summary>
sealed class Friend : IDisposable
{
    readonly string data = Directory.CreateTempSubdirectory("orvane").FullName;

    public Friend(string name, string address)
    {
        (this.name, this.address) = (name, address);
        Directory.CreateDirectory(mail);
    }

    public string name { get; }
    public string address { get; }
    public string mail => Path.Combine(data, "Mail");

    /// <summary>Starts the program on this player's device, lets him play, and ends it. Returns the result of `plays`.</summary>
    public T sits<T>(Func<EmailPlay, T> plays, StageHand? hand = null, SystemLanguage language = SystemLanguage.English)
    {
        LocalizeManager.seat(new(language));
        using var program = new PlayedProgram(
            hand ?? OpenWar.withoutWindow(),
            program =>
            {
                var profile = program.userProfile;
                (profile.userName, profile.userEmail, profile.pathToPBEMSavesDir, profile.language) = (name, address, mail, language);
                profile.pbemMode = SharedData.pbemMode = true;
            },
            folder: data
        );
        if (hand == null)
            program.hand.frame = 1 / 10f;
        program.start("menu");
        program.hand.run(.5f);
        var result = plays(new(program));
        program.program.userProfile.save(true);
        if (program.program.playingScenario)
            program.hand.play(() => program.program.backToMainMenu());
        return result;
    }

    /// <param name="change">Gets the scenario file of the turn, as text and as a record, and returns the new text.</param>
    /// <param name="unknownUnit">Whether the sender's scenario has one more unit.</param>
    public void receives(
        string archive,
        string? renamed = null,
        Func<string, QV_ScenarioModel, string>? change = null,
        bool unknownUnit = false
    )
    {
        string received = Path.Combine(mail, renamed ?? Path.GetFileName(archive));
        File.Copy(archive, received);
        if (unknownUnit)
        {
            rewrite(received, PathGameData.unitsDataFileName, units =>
                Regex.Replace(units, """("units":\s*\[)""", $$"""$1{"id":"{{Guid.NewGuid()}}"},""")
            );
            // Removes the seal, otherwise the changed turn would count as damaged.
            rewrite(received, PathGameData.scenarioDataFileName, record => Regex.Replace(record, @",""seal"":""\w+""", ""));
        }
        if (change == null)
            return;
        rewrite(received, PathGameData.scenarioDataFileName, record =>
        {
            string scenario = Path.Combine(data, "changed.json");
            File.WriteAllText(scenario, record);
            QV_ScenarioModel? game = null;
            Assert.True(ScenarioController.loadScenarioFile(scenario, ref game));
            return change(record, game!);
        });
    }

    static void rewrite(string archive, string file, Func<string, string> change)
    {
        using var zip = ZipFile.Open(archive, ZipArchiveMode.Update);
        var entry = zip.GetEntry(file)!;
        string text;
        using (var reader = new StreamReader(entry.Open()))
            text = reader.ReadToEnd();
        entry.Delete();
        using var writer = new StreamWriter(zip.CreateEntry(file).Open());
        writer.Write(change(text));
    }

    /// <summary>Returns a change that moves the turn to another match.</summary>
    public static Func<string, QV_ScenarioModel, string> ofMatch(string name) =>
        (record, game) => record.Replace(game.match.id.ToString(), Guid.NewGuid().ToString()).Replace(game.match.name, name);

    /// <summary>Returns a change that makes the turn a later one of the same match.</summary>
    public static Func<string, QV_ScenarioModel, string> later(int turns) =>
        (record, game) => Regex.Replace(record, """("turnCount":\s*)\d+""", $"${{1}}{game.currentTurn + turns}");

    /// <summary>Changes the date as if the sender's clock were a year ahead.</summary>
    public static string fromTomorrow(string record, QV_ScenarioModel game) =>
        Regex.Replace(record, """("lastDatePlayed":\s*"[^"]*)""" + game.lastDatePlayed.Year, $"${{1}}{game.lastDatePlayed.Year + 1}");

    public void Dispose() => Directory.Delete(data, recursive: true);
}

/// <summary>The actions of a player of matches by e-mail in the program.</summary>
sealed class EmailPlay(PlayedProgram program)
{
    public StageHand hand => program.hand;
    public ScenarioController sc => program.sc;
    public PlayedProgram program { get; } = program;

    public void begin(string match, params Friend?[] others) => begin(match, _ => { }, others);

    /// <param name="seen">Called on each page.</param>
    public void begin(string match, Action<EmailPlay> seen, params Friend?[] others)
    {
        hand.click(hand.button(L.str("MainMenu_NewGame")));
        hand.run(.5f);
        hand.click(hand.find<ChoiceList<QV_ScenarioModel>>().rowOf(program.program.shelf["MarrowLine"]!)!);
        hand.click(hand.button(L.str("NewGame_ChooseSide")));
        hand.run(.5f);
        foreach (var (entry, friend) in hand.all<NationEntry>().Skip(1).Zip(others))
            if (friend != null)
                hand.click(hand.find<Button>(button => button.text == L.str("NewGame_Email") && button.isInside(entry)));
        hand.click(hand.find<TextField>());
        hand.type(match);
        seen(this);
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is NewPBEMGameWindow, 5);
        foreach (var friend in others.OfType<Friend>())
        {
            hand.click(hand.find<TextField>(field => field.hint == L.str("Email_Address")));
            hand.type(friend.address);
            hand.tap(Keys.Enter);
            seen(this);
            hand.click(hand.find<Button>(button => button.name == "validate"));
            hand.run(.1f);
        }
        hand.runUntil(() => program.program.war is { scene: not null }, what: "the match has begun");
    }

    public void openMatches()
    {
        hand.click(hand.button(L.str("MainMenu_Load")));
        hand.run(.5f);
        hand.click(hand.button(L.str("Email_ByEmail")));
        hand.run(.2f);
    }

    public void unfold(string name)
    {
        hand.click(hand.find<Button>(button => button.name == "unfold" && button.isInside(match(name))));
        hand.run(.1f);
    }

    public IEnumerable<string> textsOf(string name) => hand.all<Label>(label => label.isInside(match(name))).Select(label => label.text);

    public MatchListEntry match(string name) => hand.find<MatchListEntry>(row => row.name == name);

    /// <summary>The notes about archives on the page of matches.</summary>
    public string notes => hand.find<EmailMatchList>().notes;

    public IEnumerable<string> matches => hand.all<MatchListEntry>().Select(row => row.name);

    /// <summary>Continues a match, and makes the given turn its last one.</summary>
    public void goOn(string name, int lastTurn = 2)
    {
        openMatches();
        play(name);
        sc.current!.debugSetLastTurn(lastTurn);
    }

    public void play(string name)
    {
        hand.click(hand.find<RowButton>(button => button.isInside(match(name))));
        hand.runUntil(() => program.program.war is { scene: not null }, what: "the match goes on");
        hand.run(.5f);
    }

    /// <summary>Passes all phases until the turn is sent, and checks that it goes to the given players.
    /// Returns the path of the archive.</summary>
    public string endTurn(params Friend[] next) => endTurn(_ => { }, next);

    /// <param name="seen">Called before the turn is sent, and again when the menu says who gets it.</param>
    public string endTurn(Action<EmailPlay> seen, params Friend[] next)
    {
        hand.runUntil(
            () =>
            {
                if (program.program.war == null)
                    return true;
                if (hand.stage.screens.top is GUIPhaseEndTurn { alpha: 1 })
                    seen(this);
                program.passScreens();
                if (program.program.war?.scene is { hud.isAwaitingPlayer: true } scene)
                    hand.click(scene.hud.nextPhaseButton);
                return false;
            },
            3000,
            "the turn is sent"
        );
        hand.run(.3f);
        seen(this);
        var told = Assert.IsType<GUIMessageBox>(hand.stage.screens.top);
        Assert.All(next, friend => Assert.Contains(friend.address, told.message));
        hand.tap(Keys.Enter);
        hand.run(.1f);
        string folder = Assert.Single(program.opened);
        return Directory.GetFiles(folder, "*.zip").MaxBy(File.GetLastWriteTimeUtc)!;
    }
}
