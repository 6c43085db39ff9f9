using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class WholeWarTests
{
    /// All turns of the great war on the screen, with marches of the person in between.
    [Fact, Trait("Category", "Slow")]
    public void theMarrowLineIsPlayedToItsEnd()
    {
        var hand = OpenWar.withoutWindow();
        using var play = new PlayedProgram(hand);
        List<string> errors = [];
        Debugger.divert(
            (type, text) =>
            {
                if (type is LogType.Error or LogType.Exception)
                    errors.Add(text);
            }
        );
        play.start("new");
        play.program.userProfile.enableAIAnimations = false;
        int mostScreens = 0;
        hand.runUntil(
            () =>
            {
                if (hand.stage.screens.top is GUIEndGame or MainMenu)
                    return true;
                play.passScreens();
                if (!play.scene.hud.isAwaitingPlayer || play.scene.map.isMoving)
                    return false;
                mostScreens = Math.Max(mostScreens, hand.stage.screens.all.Count);
                if (!march(play))
                    hand.click(play.scene.hud.nextPhaseButton);
                return false;
            },
            20000,
            "the war is decided"
        );
        Assert.Empty(errors);
        Assert.InRange(mostScreens, 1, 2); // the map, perhaps a message
        Assert.NotEqual(GameOutcomeType.None, play.sc.current!.outcomeType);
        Assert.Empty(play.sc.checkPlaces());
    }

    /// Any stack to any neighbour that takes it; false when enough have gone.
    static bool march(PlayedProgram play)
    {
        var (sc, random) = (play.sc, new Random(play.sc.currentTurn));
        if (
            sc.phases.current is not ZUN_MovementPhase { notMovedUnits: { isEmpty: false } units } phase
            || units.count < phase.initialNotMovedUnitsCount / 2
        )
            return false;
        var counter = play.scene.map.anchorUnitView(units[random.Next(units.count)]);
        if (counter == null)
            return false;
        foreach (var region in counter.regionView.region.neighbours.OrderBy(_ => random.Next()))
        {
            var plan = phase.planMove(counter.units, sc);
            if (!plan.isBuildingMove || StateIcons.isRefusal(plan.add(region)))
                continue;
            int before = units.count;
            play.scene.map.takeOrder!(async () =>
            {
                await plan.carryOut(region);
            });
            play.hand.run(.1f);
            play.hand.runUntil(() => play.program.war!.mayBeSaved || play.hand.stage.screens.top!.isModal);
            return phase.notMovedUnits?.count < before;
        }
        return false;
    }
}
