using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class CardTableTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    PlayedProgram begin()
    {
        var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        return play;
    }

    static readonly Dictionary<CardEffectGUIFeedbackType, Type> windows = new()
    {
        [CardEffectGUIFeedbackType.DamagedUnits] = typeof(GUICardTargetWindow),
        [CardEffectGUIFeedbackType.DamagedStacks] = typeof(GUICardTargetWindow),
        [CardEffectGUIFeedbackType.ConvertedUnits] = typeof(UnitReport),
        [CardEffectGUIFeedbackType.UnitsHealed] = typeof(UnitReport),
        [CardEffectGUIFeedbackType.ExamineOpponentStacks] = typeof(StackExamination),
        [CardEffectGUIFeedbackType.SeeOpponentsHand] = typeof(GUICardChoice),
        [CardEffectGUIFeedbackType.TreasuryChange] = typeof(GUICardDiceWindow),
    };

    [Fact]
    public void Every_kind_of_effect_is_shown_in_its_way_and_ends()
    {
        using var play = begin();
        var (sc, screens) = (play.sc, hand.stage.screens.all.Count);
        foreach (var player in new[] { sc.players.current!, sc.players.First(one => one.isComputer) })
        foreach (var type in Enum.GetValues<CardEffectGUIFeedbackType>())
        {
            Task shown;
            using (hand.stage.loop.hold())
                shown = play.scene.cards.show([new EffectShown(SomeFeedback.of(type, sc), player)]);
            hand.run(.1f);
            bool waits =
                player.isHuman
                && windows.TryGetValue(type, out var window)
                && Assert.Single(hand.all<Node>(), node => node.GetType() == window) != null;
            Assert.True(
                waits || !hand.all<Node>().Any(node => player.isHuman && windows.ContainsValue(node.GetType())),
                $"{type} opens nothing"
            );
            hand.runUntil(
                () =>
                {
                    HastyCards.dismiss(hand);
                    return shown.IsCompleted;
                },
                30,
                $"{type} has been seen"
            );
            using (hand.stage.loop.hold())
                _ = play.scene.cards.show([new PhaseEnded(sc.phases.current, player)]);
            hand.run();
            Assert.Equal(screens, hand.stage.screens.all.Count);
        }
    }
}
