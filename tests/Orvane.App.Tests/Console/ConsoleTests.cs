using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class ConsoleTests
{
    static void play(Action<PlayedProgram> script)
    {
        using var play = new PlayedProgram(new(new(new NoPictures(), GameTheme.theme)) { frame = .1f });
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.open();
        script(play);
    }

    [Fact]
    public void Commands_are_refused_while_a_card_must_be_chosen()
    {
        using var play = new PlayedProgram(new(new(new NoPictures(), GameTheme.theme)) { frame = .1f });
        play.start("new");
        play.goOnUntil(() => play.program.war!.waitsForCard, "a card can be played");
        play.open();
        play.type("regionVP Iskerry 7");
        Assert.Equal("Finish or skip the card first.", play.hand.all<CommandOutput>().First().answer.message);
    }

    [Fact]
    public void Every_command_gives_the_expected_answer() =>
        play(play =>
        {
            var sc = play.sc;
            var unit = play.someUnit();
            var help = play.say("help");
            string[] names = [.. help.result.Split('\n').Where(line => line != "" && line[0] != ' ')];
            Assert.StartsWith($"List all commands ({names.Length}).", help.message);
            string[] silent = ["listScenarios", "listMoveOrders", "listFlashRandomEvents", "listAiProfils"];
            string[] leaveTheConsole = ["close", "achievements", "aiShowPathConfig"];
            play.say("achievementStatAdd StatVP 5");
            foreach (string name in names.Except([.. silent, .. leaveTheConsole]))
            {
                play.say("help");
                Assert.True(play.say(name + " ?") is { message: not "" } answer && (name == "help" || answer != help), name);
            }
            Assert.Equal(5, play.program.achievements.statValue(AchievementStatType.StatVP));

            // Each line, with the start of its answer: "+" means done, "!" a warning, "-" an error.
            (string line, string answer)[] talk =
            [
                ("region Stann_Heights", "+Region Stann Heights has Victory Points : "),
                ("region Stann Heights", "!Region name is not valid"),
                ("regionVP Iskerry x", "-Wrong format"),
                ("regionVP Iskerry 99999999999", "-Wrong format"),
                ("regionVP Iskerry 7", "+Region's victory points is 7"),
                ("regionIncome Iskerry 12", "+Region's income is 12"),
                ("regionVP Iskerry", "+Region's victory points is 0"),
                ("regionAllowSupply x Nowhere", "!Region name Nowhere is not valid"),
                ("regionAllowSupply x Iskerry", "!Only 0 (not allowed) and 1 (allowed)"),
                ("changeNationality 99 Iskerry", "!No NationSide with given index exists"),
                ("changeNationality 0 Iskerry Nowhere Tollen", "+Regions's nationality changed to "),
                ("connectedRegions Iskerry", "+Regions connected to region Iskerry : "),
                ("listTheatersRegions ? x", "+Regions for theaters ?: "),
                ("connectionsShow 1", "+Show connections views"),
                ("connectionsShow abc", "+Hide connections views"),
                ($"infosUnit {unit.id} x", "+Infos Unit : "),
                ($"unitCategories {unit.id} {unit.id}", "+Unit with category Combat : 1/ Support : 0/ Leader : 0"),
                ($"addMoveRange -2 {unit.id}", "+Move range modified : +-2"),
                ($"supplyUnits 2 {unit.id}", "!2 must be 0 or 1."),
                ("unitHit 2", "+0 unit(s) shot"),
                ("unitAdd x XX L A Iskerry", "!Unit categorie type should be in <UC|US|UL>"),
                ("unitAdd x UC L A Iskerry", "!Count must be an integer"),
                ("infosPlayer 99", "-Player Index 99 is not valid"),
                ("playerType Nobody Human", "-Name Nobody is not valid"),
                ("relationNations ? x", "+NOT IMPLEMENTED YET"),
                ("aiRegionsGradeValue Water", "-Domain is not valid"),
                ("aiRegionsGradeValue Sea", "+Objective Grade Values Ordered : "),
                ("aiScenarioValues", "-No command"),
                ("aiReachableStructure A x", "-No unit selected"),
                ($"aiReachableStructure A {unit.id}", "+Reachable structure : "),
                ("gameDifficulty Expert", "+Game AI Level is Expert"),
                ("gameDifficulty Easy", "+Game AI Level is Expert"),
                ("showFps x", "-Wrong format"),
                ("achievementStatAdd None x", "-Usage : achievementStatAdd"),
                ("savegame", "-The game was not saved: it has no folder of its own"),
            ];
            foreach (var (line, answer) in talk)
            {
                var given = play.say(line);
                string sign = given.logType switch
                {
                    LogType.Log => "+",
                    LogType.Warning => "!",
                    _ => "-",
                };
                Assert.StartsWith($"{line}: {answer}", $"{line}: {sign}{given.message}");
            }
            Assert.Equal(sc.nationSides[0], sc.regions["Tollen"]!.nationSide);
            Assert.Equal(DifficultyLevelType.Expert, sc.userProfile.aiLevel);
            Assert.Empty(sc.checkPlaces());
        });

    [Fact]
    public void Units_can_be_added_and_killed() =>
        play(play =>
        {
            var sc = play.sc;
            var unit = play.someUnit();
            Assert.Equal("1 unit(s) killed", play.say($"unitKill {unit.id} nobody").message);
            Assert.Null(sc.regions.regionWith(unit, true, true));
            Assert.Null(play.scene.map.anchorUnitView(unit));

            Assert.StartsWith("Added ", play.say("unitAdd 400 UC L A Farrow").message);
            Assert.Empty(sc.checkPlaces());
            Assert.NotEmpty(play.scene.map.regionViewFor(sc.regions["Farrow"])!.unitViews);
            play.say("unitAdd 5 UC L E Farrow");
            play.say("unitAdd 1 UL L E Farrow");
            Assert.True(sc.regions["Farrow"]!.isInBattle);

            // A war that was changed in the console can still be saved and played.
            play.hand.play(async () => Assert.Null(await play.program.saveAs("What if")));
            Assert.StartsWith("Game saved in ", play.say("savegame").message);
            play.say("killPlayer " + sc.players.current!.name);
            Assert.Equal(0, sc.regions.countFor(sc.players.current));
        });

    [Fact]
    public void A_click_on_the_map_writes_the_ids_of_units_into_the_console() =>
        play(play =>
        {
            var map = play.scene.map;
            var stack = map.views.SelectMany(view => view.unitViews).First(view => view.owner == map.watcher && view.units.count > 1);
            play.hand.play(() => map.moveTo(stack.position - new Vector2(60, 0), Map.zoomMapExamineRegion));
            play.hand.click(stack);
            play.hand.run();
            Assert.Equal(" " + stack.units.toStringId(' '), play.lineOf());
            Assert.Null(map.selectedUnitView);

            // Keys typed into the console must reach neither the button of the phase nor the map.
            var phase = play.sc.phases.current;
            var seen = map.camera.center;
            play.hand.type("s");
            play.hand.tap(Keys.Enter);
            play.hand.tap(Keys.Down);
            play.hand.run(.3f);
            Assert.Equal((phase, seen), (play.sc.phases.current, map.camera.center));

            // The title of a phase, which disappears by itself, does not take the keyboard away.
            var title = play.hand.stage.screens.push(new PhaseScreenTitle(phase, play.sc.players.current!));
            play.hand.run(.1f);
            Assert.StartsWith("List all commands", play.say("help").message);
            Assert.True(title.isOpen);
            play.hand.runUntil(() => !title.isOpen);

            play.hand.tap(Keys.F1);
            play.hand.run();
            Assert.False(play.scene.isDebugConsoleVisible);
        });

    [Fact]
    public void A_side_that_is_changed_to_human_waits_for_its_player() =>
        play(play =>
        {
            var next = play.sc.nextPlayer(play.sc.players.current, true)!;
            play.say($"playerType {DebugCommandDefs.written(next.name)} Human");
            play.hand.tap(Keys.F1);
            play.hand.runUntil(
                () =>
                {
                    play.passScreens();
                    if (play.scene.hud.isAwaitingPlayer && play.sc.players.current != next)
                        play.hand.click(play.scene.hud.nextPhaseButton);
                    return play.sc.players.current == next && play.scene.hud.isAwaitingPlayer;
                },
                3000,
                "the other side waits for its player"
            );
        });

    [Fact]
    public void A_side_that_was_left_to_the_computer_can_be_taken_back() =>
        play(play =>
        {
            var me = play.sc.players.current!;
            string name = DebugCommandDefs.written(me.name);
            play.type($"playerType {name} Computer");
            int turn = play.sc.currentTurn;
            play.hand.click(play.scene.hud.nextPhaseButton);
            play.hand.runUntil(
                () =>
                {
                    play.passScreens();
                    return play.sc.currentTurn > turn;
                },
                6000,
                "the computers play on"
            );
            play.hand.runUntil(
                () =>
                {
                    if (!play.sc.table.isThinking)
                        play.type($"playerType {name} Human");
                    return me.isHuman;
                },
                3000,
                "the player is back"
            );
            play.scene.showDebugConsole(false);
            play.playUntil(GamePhaseType.LandMovement);
            Assert.Equal(me, play.sc.players.current);
            play.hand.play(async () => Assert.Null(await play.program.saveAs("Taken back")));
        });
}
