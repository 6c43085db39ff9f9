using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class PhaseScreenTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// <summary>A simple screen for a phase. It shows nothing of the phase, but records its events and answers its questions at
    /// once.</summary>
    sealed class TrialScreen : GUIScene
    {
        public TrialScreen(GameScene game)
            : base(game)
        {
            next.clicked = onNextPhase;
            window = new Column
            {
                anchor = Anchor.center,
                size = new(400, 300),
                surface = GameTheme.panel,
                children = { next },
            };
        }

        public NextPhaseButton next { get; } = new("Done") { activateOnReturnKey = true };
        public List<GameEvent> heard { get; } = [];
        public List<Question> asked { get; } = [];
        public override bool isPhaseScene => true;

        public override async Task show(IReadOnlyList<GameEvent> happened)
        {
            await stage!.clock.wait(.1f, this);
            heard.AddRange(happened);
        }

        public override async Task ask(Question question)
        {
            await stage!.clock.wait(.1f, this);
            question.answerAtOnce();
            asked.Add(question);
        }
    }

    [Fact]
    public void A_phase_waits_for_its_screen_and_ends_only_once()
    {
        using var play = new PlayedProgram(hand);
        play.program.warScreens.define(GamePhaseType.Income, game => new TrialScreen(game));
        play.start("new");
        hand.runUntil(() =>
        {
            play.passScreens();
            return hand.stage.screens.top is TrialScreen;
        });
        hand.run(1);
        var screen = (TrialScreen)hand.stage.screens.top!;
        Assert.Equal(GamePhaseType.Income, play.sc.phases.currentPhaseType);
        Assert.False(play.scene.map.userInteractions);

        // While the window is hidden, the player can use the map. Escape shows the window again.
        screen.hideWindow();
        hand.run(1);
        Assert.True(play.scene.map.userInteractions);
        hand.tap(Keys.Escape);
        hand.run(1);
        Assert.False(play.scene.map.userInteractions);

        hand.stage.keyboard.tap(Keys.Enter);
        hand.stage.keyboard.tap(Keys.Enter);
        HashSet<GamePhaseType> after = [];
        play.playCardsUntil(() =>
        {
            play.passScreens();
            after.Add(play.sc.phases.currentPhaseType);
            return play.scene.hud.isAwaitingPlayer;
        });
        Assert.Equal(GamePhaseType.NavalMovement, play.sc.phases.currentPhaseType);
        Assert.DoesNotContain(GamePhaseType.EndTurn, after);
        Assert.False(screen.isOpen);
        Assert.True(play.scene.map.userInteractions);
    }

    [Fact]
    public void The_next_phase_button_can_be_pressed_before_a_battle_has_ended()
    {
        using var play = new PlayedProgram(hand);
        play.program.warScreens.define(GamePhaseType.Battle, game => new TrialScreen(game));
        play.start("new");
        play.attack("Brask", "Marrowford");
        play.playCardsUntil(() => hand.stage.screens.top is GUIFightList);
        hand.run(1);
        hand.tap(Keys.Enter);
        play.playCardsUntil(() => hand.stage.screens.top is TrialScreen);
        Assert.Equal("Marrowford", play.sc.regions.lastBattleRegion!.name);

        // A press of the button counts even while the battle is still being fought.
        var fight = (TrialScreen)hand.stage.screens.top!;
        fight.onNextPhase();
        Assert.DoesNotContain(fight.heard, one => one is BattleEnded);
        play.playCardsUntil(() => play.sc.phases.currentPhaseType != GamePhaseType.Battle);
    }

    /// <summary>In a computer's turn only screens that concern a human player open, and the phase waits for him.</summary>
    [Fact]
    public void In_a_computers_turn_only_screens_that_concern_the_player_open()
    {
        hand.frame = .1f;
        using var play = new PlayedProgram(hand);
        play.program.userProfile.enableAnimations = play.program.userProfile.enableAIAnimations = false;
        play.program.userProfile.aiLevel = DifficultyLevelType.Voluntary; // at lower levels a peaceful neighbour may be left alone
        play.program.userProfile.aiAutoPass = false;
        foreach (var phase in (ReadOnlySpan<GamePhaseType>)[GamePhaseType.Income, GamePhaseType.Supply, GamePhaseType.Battle])
            play.program.warScreens.define(phase, game => new TrialScreen(game));
        play.start("new");
        int depth = 0;
        TrialScreen? fight = null;
        hand.runUntil(
            () =>
            {
                play.passScreens();
                if (hand.stage.screens.top is TrialScreen open)
                {
                    bool own = play.sc.isLocalHuman(play.sc.players.current);
                    Assert.True(own || play.sc.phases.current is ZUN_PhaseBattle);
                    if (!own)
                        fight = open;
                    if (own || open.heard.Any(one => one is BattleEnded))
                        hand.click(open.next);
                }
                if (!play.scene.hud.isAwaitingPlayer)
                    return false;
                if (depth == 0)
                    depth = hand.stage.screens.all.Count;
                if (fight is { asked.Count: > 0 })
                    return true;
                hand.click(play.scene.hud.nextPhaseButton);
                return false;
            },
            5000,
            "the attacked player has made a choice in the battle"
        );
        Assert.Equal(depth, hand.stage.screens.all.Count);
    }

    [Fact]
    public void Arrow_keys_move_the_focus_on_a_screen_and_otherwise_the_map()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        hand.tap(Keys.Down);
        Assert.True(hand.stage.keyboard is { showsFocus: true, focus: not null });
        play.playUntil(GamePhaseType.LandMovement);
        hand.tap(Keys.Down);
        Assert.Null(hand.stage.keyboard.focus);
    }

    [Fact]
    public void Leaving_the_war_waits_until_the_computer_has_stopped_planning()
    {
        hand.afterFrame = () => Thread.Sleep(1);
        using var play = new PlayedProgram(hand, threaded: true);
        play.start("new");
        hand.runUntil(
            () =>
            {
                play.passScreens();
                if (play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return play.sc.table.isThinking;
            },
            600,
            "the computer plans"
        );
        var table = play.sc.table;
        hand.play(() => play.program.backToMainMenu());
        Assert.False(table.isThinking);
        Assert.IsType<MainMenu>(Assert.Single(hand.stage.screens.all));
    }

    /// <summary>A save is loaded only after the computer has stopped planning. Until then the player can still use the menu.</summary>
    [Fact]
    public void The_main_menu_does_not_interrupt_the_loading_of_a_save()
    {
        hand.afterFrame = () => Thread.Sleep(1);
        using var play = new PlayedProgram(hand, threaded: true);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        hand.play(() => play.program.saveAs("Spring"));
        using var plan = new ManualResetEventSlim();
        Task loading;
        using (hand.stage.loop.hold())
        {
            _ = play.sc.table.think(_ => plan.Wait());
            loading = play.program.launchSavedGame(PathGameData.pathToSaveDir("Spring", null));
        }
        hand.runUntil(() => play.program.loadingGame);
        using (hand.stage.loop.hold())
            _ = play.program.backToMainMenu(withSave: true);
        plan.Set();
        hand.runUntil(() => loading.IsCompleted);
        Assert.NotNull(play.program.war);
    }
}
