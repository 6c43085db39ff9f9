using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Tests that a match continues with its newest turn, whatever the player looked at last, and that no
/// played turn is lost or played twice.</summary>
[Collection("program")]
public sealed class EmailContinueTests : IDisposable
{
    const string name = "Slow post";

    readonly Friend ann = new("Ann", "ann@velm.post"),
        ben = new("Ben", "ben@lind.post");

    public void Dispose()
    {
        Rules.Clock.runAgain();
        ann.Dispose();
        ben.Dispose();
    }

    [Fact]
    public void A_match_continues_from_its_newest_turn_and_keeps_all_progress()
    {
        string turn = ann.sits(play =>
        {
            play.begin(name, ben, null);
            return play.endTurn(ben);
        });
        foreach (var friend in (Friend[])[ben, ann])
        {
            friend.receives(turn);
            turn = friend.sits(play =>
            {
                play.goOn(name, lastTurn: 9);
                string sent = play.endTurn();
                Assert.False(play.program.program.canContinue);
                // This must hold even when the save of the sent turn is damaged.
                File.WriteAllText(Path.Combine(sent[..^4], "players.json"), "{");
                play.hand.play(play.program.program.emailMatches.look);
                Assert.False(play.program.program.canContinue);
                return sent;
            });
        }
        ben.receives(turn);
        ben.sits(play =>
        {
            var program = play.program.program;
            // Ben only looks at the turn that he sent long ago.
            play.openMatches();
            play.unfold(name);
            var old = program.emailMatches.all.Single().saves.Last(save => save.matchIdentifier == ben.address);
            Assert.Equal(1, old.scenario.currentTurn);
            play.hand.play(() => program.launchSavedGame(old.folder));
            play.hand.play(() => program.backToMainMenu(withSave: true));
            play.hand.play(program.continueWar);
            Assert.Equal(2, play.sc.currentTurn);

            // If he plays on there, the program asks whether to keep that before the match continues.
            play.hand.play(() => program.backToMainMenu());
            play.hand.play(() => program.launchSavedGame(old.folder));
            play.program.playUntil(GamePhaseType.LandMovement);
            play.hand.play(() => program.backToMainMenu(withSave: true));
            using (play.hand.stage.loop.hold())
                _ = program.continueWar();
            play.hand.runUntil(() => play.hand.stage.screens.top is KeepWarBox);
            play.hand.click(play.hand.button(L.str("KeepWar_Drop")));
            play.hand.runUntil(() => program.war is { scene: not null });
            Assert.Equal(2, play.sc.currentTurn);

            // If the newest save of a half-played turn is damaged, an older save of the same turn is loaded.
            play.program.playUntil(GamePhaseType.LandMovement);
            play.hand.play(() => program.backToMainMenu(withSave: true));
            string folder = SavedGames.folderOf(program.userProfile.lastMatch);
            File.WriteAllText(Path.Combine(folder, "Autosave", "units.json"), "{");
            play.openMatches();
            play.play(name);
            Assert.Contains(L.str("AutosavePrevPhase"), Assert.Single(play.hand.stage.screens.all.OfType<GUIMessageBox>()).message);
            Assert.Equal((2, ben.address), (play.sc.currentTurn, play.sc.players.current!.matchIdentifier));
            play.program.playUntil(GamePhaseType.LandMovement);
            play.hand.play(() => program.backToMainMenu(withSave: true));

            // Loading the turn as it arrived would replace what was played of it, so the program asks first.
            play.hand.play(program.emailMatches.look);
            var arrived = program.emailMatches.all.Single().saves.First(save => !PathGameData.isAutosave(save.name));
            using (play.hand.stage.loop.hold())
                _ = program.launchSavedGame(arrived.folder);
            play.hand.runUntil(() => play.hand.stage.screens.top is KeepWarBox);
            play.hand.tap(Keys.Enter);
            play.hand.runUntil(() => program.war is { scene: not null });
            Assert.Contains(SavedGames.all(program.userProfile.lastMatch), save =>
                !PathGameData.isAutosave(save.name) && save.phase == GamePhaseType.LandMovement
            );

            // If the player has begun his turn again, the match continues from the new attempt, even if the program is killed at once.
            play.hand.runUntil(() => play.sc.phases.isEntered);
            play.hand.play(() => program.backToMainMenu());
            play.hand.play(program.continueWar);
            Assert.Contains(play.sc.phases.currentPhaseType, (GamePhaseType[])[GamePhaseType.BeginTurn, GamePhaseType.Summary]);
            play.hand.play(() => program.backToMainMenu(withSave: true));

            // A deleted match cannot be continued, even while its page is still open.
            play.openMatches();
            Assert.True(continues());
            play.hand.click(play.hand.find<Button>(button => button.name == "delete" && button.isInside(play.match(name))));
            Assert.Contains(name, Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message);
            play.hand.tap(Keys.Enter);
            play.hand.runUntil(() => !continues());
            return "";

            bool continues() => play.hand.all<Button>(button => button.text == L.str("MainMenu_Continue") && button.isSeen).Any();
        });
    }

    /// <summary>Ben decides to play his turn again when the computer player after him has already begun.</summary>
    [Fact]
    public void A_turn_that_is_played_again_replaces_the_first_attempt()
    {
        string turn = ann.sits(play =>
        {
            play.begin(name, ben, null);
            return play.endTurn(ben);
        });
        ben.receives(turn);
        ben.sits(play =>
        {
            var program = play.program.program;
            play.goOn(name, lastTurn: 9);
            play.program.goOnUntil(() => play.sc.players.current!.isComputer, "Dask begins");
            leaveAndContinue();
            Assert.True(play.sc.players.current!.isComputer);
            play.hand.play(() => program.backToMainMenu(withSave: true));

            play.hand.play(program.emailMatches.look);
            var arrived = program.emailMatches.all.Single().saves.Single(save => !PathGameData.isAutosave(save.name));
            using (play.hand.stage.loop.hold())
                _ = program.launchSavedGame(arrived.folder);
            play.hand.runUntil(() => play.hand.stage.screens.top is KeepWarBox);
            play.hand.tap(Keys.Enter);
            play.hand.runUntil(() => program.war is { scene: not null });
            play.program.playUntil(GamePhaseType.LandMovement);
            string played = play.sc.fingerprint();
            leaveAndContinue();
            Assert.Equal(played, play.sc.fingerprint());

            // Ben loads the computer's turn after all, and the program is killed. His second attempt must have been saved.
            string earlier = PathGameData.pathToSaveDir(PathGameData.gameAutoSavePreviousPlayerDirName, play.sc.current!.match);
            Task goingBack;
            using (play.hand.stage.loop.hold())
                goingBack = program.launchSavedGame(earlier);
            play.hand.runUntil(() => play.hand.stage.screens.top is KeepWarBox);
            play.hand.tap(Keys.Enter);
            play.hand.runUntil(() => goingBack.IsCompleted);
            Assert.Contains(SavedGames.all(program.userProfile.lastMatch), save =>
                !PathGameData.isAutosave(save.name) && save.phase == GamePhaseType.LandMovement
            );
            play.hand.play(() => program.backToMainMenu());
            play.hand.play(program.continueWar);
            Assert.True(play.sc.players.current!.isComputer);
            return "";

            void leaveAndContinue()
            {
                play.hand.play(() => program.backToMainMenu(withSave: true));
                play.hand.play(program.continueWar);
            }
        });
    }

    [Fact]
    public void A_match_keeps_its_progress_when_the_clock_is_set_back()
    {
        string turn = ann.sits(play =>
        {
            play.begin(name, ben, null);
            return play.endTurn(ben);
        });
        ben.receives(turn);
        ben.sits(play =>
        {
            var program = play.program.program;
            play.goOn(name, lastTurn: 9);
            play.program.playUntil(GamePhaseType.NavalMovement);
            play.hand.play(() => program.saveAs("At noon"));
            play.hand.play(() => program.backToMainMenu());
            Rules.Clock.now = Rules.Clock.now.AddDays(-1);
            play.hand.play(program.continueWar);
            play.program.playUntil(GamePhaseType.LandMovement);
            string played = play.sc.fingerprint();
            play.hand.play(() => program.backToMainMenu(withSave: true));
            // Files that were copied from elsewhere can have any date.
            string folder = SavedGames.folderOf(program.userProfile.lastMatch);
            Directory.SetLastWriteTimeUtc(Path.Combine(folder, "At noon"), DateTime.UtcNow.AddDays(1));
            play.hand.play(program.continueWar);
            Assert.Equal((GamePhaseType.LandMovement, played), (play.sc.phases.currentPhaseType, play.sc.fingerprint()));
            return "";
        });
    }

    /// <summary>A match by e-mail and a local war do not affect each other, even when the newest
    /// save of the match cannot be read.</summary>
    [Fact]
    public void A_match_continues_without_a_question_about_a_local_war()
    {
        ben.receives(
            ann.sits(play =>
            {
                play.begin(name, ben, null);
                return play.endTurn(ben);
            })
        );
        ben.sits(play =>
        {
            var program = play.program.program;
            play.hand.play(() => program.launchNewGame("Tutorial"));
            play.program.playUntil(GamePhaseType.LandMovement);
            play.hand.play(() => program.backToMainMenu(withSave: true));
            play.openMatches();
            play.play(name);
            play.program.playUntil(GamePhaseType.LandMovement);
            play.hand.play(() => program.backToMainMenu(withSave: true));
            File.WriteAllText(Path.Combine(SavedGames.folderOf(program.userProfile.lastMatch), "Autosave", "players.json"), "{");
            play.openMatches();
            play.play(name);
            return "";
        });
    }

    [Fact]
    public void A_match_continues_from_manual_saves_and_from_a_moved_folder()
    {
        string turn = ann.sits(play =>
        {
            play.begin(name, ben, null);
            return play.endTurn(ben);
        });
        ben.receives(turn);
        ben.sits(play =>
        {
            var program = play.program.program;
            play.goOn(name, lastTurn: 9);
            play.program.playUntil(GamePhaseType.LandMovement);
            play.sc.players.current!.addTreasury(7);
            string saved = play.sc.fingerprint();
            saveOverArrivedTurn();
            leaveAndContinue();

            Directory.Move(SavedGames.folderOf(program.userProfile.lastMatch), Path.Combine(ben.mail, "My wars"));
            play.hand.play(() => program.backToMainMenu());
            play.openMatches();
            play.play(name);
            leaveAndContinue();
            return "";

            void saveOverArrivedTurn()
            {
                play.hand.tap(Keys.Escape);
                play.hand.click(play.hand.button(L.str("HUD_Save")));
                play.hand.run(.1f);
                string arrived = Path.GetFileNameWithoutExtension(turn);
                play.hand.click(play.hand.all<SaveLoadListEntry>().Single(row => row.shows(arrived)));
                play.hand.click(play.hand.button(L.str("Saves_Save")));
                play.hand.run(.1f);
                Assert.Equal(
                    [(arrived, GamePhaseType.BeginTurn), (arrived + " 2", GamePhaseType.LandMovement)],
                    SavedGames
                        .all(program.userProfile.lastMatch)
                        .Where(save => !PathGameData.isAutosave(save.name))
                        .Select(save => (save.name, save.phase))
                        .Order()
                );
            }

            // Leaves without saving, as if the power had failed.
            void leaveAndContinue()
            {
                play.hand.play(() => program.backToMainMenu());
                play.hand.play(program.continueWar);
                Assert.Equal(saved, play.sc.fingerprint());
            }
        });
    }
}
