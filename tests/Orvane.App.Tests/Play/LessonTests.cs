using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class LessonTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// Whoever does what the messages say comes through First Smoke, and reads every one of them that needs no screen of its own.
    [Fact]
    public void firstSmokeTeachesItsSixTurns()
    {
        using var play = new PlayedProgram(hand);
        play.start("new", "Tutorial");
        List<string> read = [];
        hand.stage.screens.loaded += screen =>
        {
            if (screen is InGameStaticMessageCanvas { sender: DisplayMessageEffect message }) read.Add(message.title);
        };
        hand.runUntil(() =>
        {
            if (hand.stage.screens.top is InGameStaticMessageCanvas { sender: null }) return true;
            play.dismiss();
            if (!play.scene.hud.isAwaitingPlayer || play.scene.map.isMoving) return false;
            if (play.scene.hud.nextPhaseButton is { visible: true, enabled: true } next) hand.click(next);
            else obey(play);
            return false;
        }, 1000, "the lessons are over");

        Assert.Contains(hand.all<Label>(), label => label.text.StartsWith("Turn 6 of 6"));
        // What happens on screens of their own, and what the dice may spare a player.
        var elsewhere = (DisplayMessageEffect lesson) => lesson.requiresPhaseScene || lesson.triggerType == UserActionEventType.UnitPurchased || lesson.showPhase == GamePhaseType.PreSiege;
        var lessons = play.sc.cards.SelectMany(card => card.getEffects<DisplayMessageEffect>(onlyToApply: false)).Where(lesson => !elsewhere(lesson)).Select(lesson => lesson.title);
        Assert.Empty(lessons.Except(read));
        Assert.Equal(read.Distinct(), read);
    }

    /// Leads a stack where the arrow points, or else to any place that takes it.
    void obey(PlayedProgram play)
    {
        var (sc, map) = (play.sc, play.scene.map);
        var phase = (ZUN_MovementPhase)sc.phases.current;
        var lesson = play.scene.messages.sender as DisplayMessageEffect;
        var unit = lesson?.highlightedUnit is { } shown && phase.notMovedUnits!.contains(shown) ? shown : phase.notMovedUnits![0]!;
        var counter = map.anchorUnitView(unit)!;
        IEnumerable<QV_Region> way = unit == lesson?.highlightedUnit ? lesson.highlightPath!.Skip(1) : [placeFor(counter)];

        hand.play(() => map.fitCamera([counter.regionView, .. way.Select(region => map.regionViewFor(region)!)], .4f, 0));
        hand.point(counter);
        hand.stage.pointer.press();
        foreach (var region in way)
        {
            var (from, to) = (hand.stage.pointer.at, map.windowPlace(map.regionViewFor(region)!.position));
            for (int step = 1; step <= 4; step++)
            {
                hand.stage.pointer.moveTo(Vector2.Lerp(from, to, step / 4f));
                hand.run();
            }
        }
        hand.stage.pointer.release();
        hand.run();

        QV_Region placeFor(RegionAnchorUnitView counter) => counter.regionView.region.neighbours.First(region =>
        {
            var plan = phase.planMove(counter.units, sc);
            return !StateIcons.isRefusal(plan.add(region));
        });
    }
}
