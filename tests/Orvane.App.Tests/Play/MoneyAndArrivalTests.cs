using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class MoneyAndArrivalTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    [Fact]
    public void aPlayerChoosesWhereHisReinforcementsArrive()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.program.userProfile.enableAnimations = false;
        play.expectArrivals(turn: 2);
        play.open<GUIPhaseReinforcements>();
        var choice = hand.find<ArrivalChoice>();
        var confirm = hand.find<NextPhaseButton>(button => button.isInside(choice));
        Assert.False(confirm.isEnabled);

        var places = hand.all<Button>(button => button.isInside(hand.find<PlaceButtons>())).ToList();
        hand.click(places[0]);
        hand.click(hand.button(places[1].text)); // the last word counts
        hand.click(confirm);
        hand.runUntil(() => hand.all<ArrivalList>(list => list.isSeen).Any());
        Assert.Equal(2, hand.all<RegionEntry>().Count()); // with those of the scenario
        Assert.Contains(play.sc.phases.the<ZUN_PhaseReinforcement>().results, result => result.destinationName == places[1].text);
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is GUIPhaseIncome);
    }
}
