using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class SoundTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// <summary>If the player rolls the dice one by one, each has its own shot. If he rolls them all at once,
    /// one volley stands for the rest.</summary>
    [Theory, InlineData("Battle_RollEach", true), InlineData("Battle_RollAll", false)]
    public void Shots_are_heard_as_soon_as_their_dice_are_rolled(string way, bool isEachHeard)
    {
        var sounds = new Sounds(hand.stage, PathGameData.assetsRoot, silent: true);
        using var play = new PlayedProgram(hand, sounds: sounds);
        play.attackMarrowford(each: 8);
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        // Sounds that were loaded before start at once.
        hand.afterFrame = () => Thread.Sleep(1);
        string[] shots = ["rifles", "rifles-2", "rifles-3", "cannon", "bombs"];
        foreach (string shot in shots)
            hand.play(() => sounds.load($"Sounds/Default/{shot}.mp3"));
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is GUIBattle);
        var screen = (GUIBattle)hand.stage.screens.top!;

        int heard = 0,
            fallen = 0;
        (Voice?, float) last = default;
        hand.afterFrame = () =>
        {
            var voice = sounds.effects.current;
            if (shots.Contains(voice.sound?.name) && (voice != last.Item1 || voice.played < last.Item2))
                heard++;
            last = (voice, voice.played);
            int seen = hand.all<GUIBattleLogViewer>().Sum(log => log.diceCount);
            if (isEachHeard && seen > fallen)
                Assert.Equal(seen, heard);
            fallen = seen;
        };
        hand.runUntil(
            () =>
            {
                if (play.canPress(way))
                    hand.click(hand.button(L.str(way)));
                else if (hand.all<Button>(button => button is { shortcut: Keys.Enter, isEnabled: true }).FirstOrDefault() is { } next)
                    hand.click(next);
                return !screen.isOpen || hand.all<BattleUnitView>(view => view.offered != null).Any();
            },
            200,
            "the first round is over"
        );
        Assert.True(fallen > 8, $"{fallen}");
        if (!isEachHeard)
            Assert.InRange(heard, 1, 3);
    }

    /// <summary>A defender who holds out has won too. If both sides are at this device, the tune is
    /// that of the side whose turn it is.</summary>
    [Theory]
    [InlineData("Velmar", true, "Siege_Won"), InlineData("Velmar", false, "Siege_Failed")]
    [InlineData("Sorrin", true, "Siege_Failed"), InlineData("Sorrin", false, "Siege_Won")]
    public void The_tune_after_a_siege_says_whether_the_player_has_won(string besieger, bool hasFallen, string tune)
    {
        var sounds = new Sounds(hand.stage, PathGameData.assetsRoot, silent: true);
        using var play = new PlayedProgram(hand, sounds: sounds);
        play.start("new");
        play.sc.players.current = play.sc.players.with(besieger);
        play.scene.sounds.tell(new(play.sc.phases.the<ZUN_PhaseSiege>(), hasFallen, 4, null));
        hear(sounds, tune);
    }

    [Fact]
    public void A_breakthrough_has_sounds_for_its_beginning_and_its_goal()
    {
        var sounds = new Sounds(hand.stage, PathGameData.assetsRoot, silent: true);
        using var play = new PlayedProgram(hand, sounds: sounds);
        play.start("new");
        var (player, brask) = (play.sc.players.current!, play.region("Brask"));
        _ = play.scene.sounds.show([new PhaseReady(play.sc.phases.the<ZUN_PhaseBreakthrough>(), player)]);
        hear(sounds, "battle_breakthrough_02");
        _ = play.scene.sounds.show([new BreakthroughBegan(brask.unitsAllied(player.nationSide, false), brask, play.region("Marrowford"))]);
        hear(sounds, "battle_breakthrough_target_selected");
    }

    /// <summary>The options play a test sound as long as the player holds a slider for the volume.</summary>
    [Fact]
    public void A_slider_for_the_volume_ends_its_own_sound_but_not_that_of_a_battle()
    {
        var sounds = new Sounds(hand.stage, PathGameData.assetsRoot, silent: true);
        using var play = new PlayedProgram(hand, sounds: sounds);
        play.attackMarrowford(each: 8);
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        hand.tap(Keys.Enter);
        hand.afterFrame = () => Thread.Sleep(1);
        hand.runUntil(() => hand.stage.screens.top is GUIBattle && sounds.ambience.isPlaying);
        play.program.showInGameOptions();
        hand.run(.6f);
        hand.click(hand.button(L.str("MainMenu_Options")));
        hand.run(.6f);
        var (effects, ambience) = (hand.all<Slider>().ElementAt(1), hand.all<Slider>().ElementAt(2));
        hand.click(ambience);
        hand.run(1);
        Assert.True(sounds.ambience.isPlaying);

        hand.point(effects);
        hand.stage.pointer.press();
        hand.runUntil(() => sounds.effects.current.loops);
        hand.tap(Keys.Escape);
        hand.run(1);
        Assert.False(sounds.effects.isPlaying);
    }

    void hear(Sounds sounds, string name)
    {
        // The sound is first read from the disk, which takes real time.
        hand.afterFrame = () => Thread.Sleep(1);
        hand.runUntil(() => sounds.effects.current.sound?.name == name, 10, name);
    }

    [Fact]
    public void The_music_of_a_scenario_replaces_or_joins_the_games_own()
    {
        using var play = new PlayedProgram(hand);
        string folder = Directory.CreateDirectory(PathGameData.pathToScenarioMusicData("Own War")).FullName;
        int ours = PathGameData.engineMusicPlaylist.Count;
        Assert.Equal(ours, SoundManager.musicOf("Own War", withDefault: false).Length);
        File.WriteAllText(Path.Combine(folder, "hymn.mp3"), "");
        Assert.Equal([Path.Combine(folder, "hymn.mp3")], SoundManager.musicOf("Own War", withDefault: false));
        Assert.Equal(ours + 1, SoundManager.musicOf("Own War", withDefault: true).Length);
    }
}
