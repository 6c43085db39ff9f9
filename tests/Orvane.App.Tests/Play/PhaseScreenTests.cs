using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class PhaseScreenTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    sealed class IncomeScreen : GUIScene
    {
        public IncomeScreen() =>
            window = new Column
            {
                anchor = Anchor.center,
                size = new(400, 300),
                surface = GameTheme.panel,
                children = { next },
            };

        public NextPhaseButton next { get; } = new("Done") { activateOnReturnKey = true };
        public override bool isPhaseScene => true;

        protected override void loaded()
        {
            base.loaded();
            next.clicked = onNextPhase;
        }
    }

    [Fact]
    public void aPhaseOpensItsScreenWaitsForItAndIsPassedOnce()
    {
        using var play = new PlayedProgram(hand);
        string name = SharedData.guiPhaseScenePrefix + "PhaseIncome";
        hand.stage.screens.define(name, () => new IncomeScreen());
        play.start("new");
        hand.runUntil(() =>
        {
            play.dismiss();
            return hand.stage.screens.top is IncomeScreen;
        });
        hand.run(1);
        var screen = (IncomeScreen)hand.stage.screens.top!;
        Assert.Equal(GamePhaseType.Income, play.sc.phases.currentPhaseType);
        Assert.False(play.scene.map.userInteractions);

        // Folded away it leaves the map to the player.
        screen.hideWindow();
        hand.run(1);
        Assert.True(play.scene.map.userInteractions);
        screen.showWindow();
        hand.run(1);
        Assert.False(play.scene.map.userInteractions);

        hand.stage.keyboard.tap(Keys.Enter);
        hand.stage.keyboard.tap(Keys.Enter);
        HashSet<GamePhaseType> after = [];
        hand.runUntil(() =>
        {
            after.Add(play.sc.phases.currentPhaseType);
            return play.scene.hud.isAwaitingPlayer;
        });
        Assert.Equal(GamePhaseType.NavalMovement, play.sc.phases.currentPhaseType);
        Assert.DoesNotContain(GamePhaseType.EndTurn, after);
        Assert.False(screen.isOpen);
        Assert.True(play.scene.map.userInteractions);
    }

    [Fact]
    public void aQuestionGoesToItsScreenAndOthersToTheComputer()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        List<QV_Region> asked = [];
        play.scene.askers.Add(question => question is not BattleToFight battle ? null : answer(battle));
        async Task answer(BattleToFight question)
        {
            await hand.stage.clock.wait(1);
            asked.Add(question.regions.last!);
            question.choose(question.regions.last);
        }
        play.playUntil(GamePhaseType.LandMovement);
        var war = new OpenWar(hand, play.scene);
        hand.run(3);
        war.march(war.region("Brask").unitViews[0], "Marrowford");
        hand.click(play.scene.hud.nextPhaseButton);
        hand.runUntil(() => asked.Count > 0, 100, "somebody asks which battle comes first");
        Assert.Equal("Marrowford", Assert.Single(asked).name);
    }

    [Fact]
    public void leavingWaitsForThePlanner()
    {
        hand.afterFrame = () => Thread.Sleep(1);
        using var play = new PlayedProgram(hand, threaded: true);
        play.start("new");
        hand.runUntil(
            () =>
            {
                play.dismiss();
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
}
