using Orvane.Rules;

namespace Orvane.App.Tests;

public class ReachTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// <summary>The regions within reach are marked when a stack is chosen. They change with the chosen part of the stack, and the
    /// marks disappear with the choice.</summary>
    [Fact]
    public void The_map_marks_all_regions_that_the_chosen_stack_can_reach()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.play(() => war.map.moveTo(war.map.chart.center, SharedData.zoomMapMax, 0));
        hand.run(1);
        string[] reached() => [.. war.map.regionViews.Where(view => view!.isReached).Select(view => view!.region.name).Order()];

        hand.click(war.region("Sallowfield").unitViews[0]);
        hand.run();
        string[] all = reached();
        Assert.Contains("Iskerry", all);
        Assert.DoesNotContain("Ansgate", all);

        // A leader alone cannot attack.
        war.map.chosenPart = new(war.region("Sallowfield").unitViews[0].units.toUnit().Find(unit => unit.isLeader));
        hand.run();
        Assert.DoesNotContain("Iskerry", reached());
        war.map.chosenPart = null;
        hand.run();
        Assert.Equal(all, reached());

        war.map.unSelectUnit();
        hand.run();
        Assert.Empty(reached());
        war.draw(war.region("Marl Fens").unitViews[0], "Sunderby");
        Assert.Contains("Lowmere", reached());
        hand.stage.pointer.release();
        hand.run();
        Assert.Empty(reached());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_map_does_not_offer_a_port_that_a_card_has_closed(bool isClosed)
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.NavalMovement, "Sorrin");
        var port = war.region("Port Merrow");
        if (isClosed)
            port.region.structure!.addModificator(
                new Modificator(
                    ModificatorEffectType.StructureCloseAccess,
                    ModificatorType.Malus,
                    ModificatorDurationType.Permanent,
                    "",
                    0,
                    false
                )
                {
                    refIds = [war.map.watcher!.id],
                }
            );
        hand.click(war.region("Keldry Roads").unitViews[0]);
        hand.run();
        Assert.Equal(!isClosed, port.isReached);
    }
}
