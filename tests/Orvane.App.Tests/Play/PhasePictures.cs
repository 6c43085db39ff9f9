using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class PhasePictures
{
    static void draw(Action<PlayedProgram> script, SystemLanguage? language = null) =>
        PlayedProgram.draw(script, language, program => program.userProfile.enableAnimations = false);

    [Fact, Trait("Category", "Pictures")]
    public void Money() =>
        draw(play =>
        {
            play.start("new");
            play.open<GUIPhaseIncome>();
            Studio.save("income");
            // There is not enough money to pay all stacks.
            play.sc.players.current!.treasury = 3;
            play.open<GUIPhaseMaintenance>();
            Studio.save("upkeep");
            play.hand.tap(Keys.Enter);
            play.hand.run(.3f);
            Studio.save("upkeep-unpaid");
            play.hand.tap(Keys.Enter);
            play.hand.run(.3f);
            Studio.save("upkeep-paid");
        });

    /// <summary>The player chooses which units of a large army lose a strength point.</summary>
    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.French)]
    public void Unpaid_upkeep(SystemLanguage language) =>
        draw(
            play =>
            {
                play.start("new");
                play.open<GUIPhaseIncome>();
                play.sc.players.current!.treasury = 0;
                play.gather(25, "Brask");
                var upkeep = play.open<GUIPhaseMaintenance>();
                var list = play.hand.find<UnitList>(list => list.screen == upkeep);
                play.hand.click(list[1]);
                play.hand.stage.keyboard.press(Keys.LeftShift);
                play.hand.click(list[4]);
                play.hand.stage.keyboard.release(Keys.LeftShift);
                play.hand.run(.5f);
                Studio.save($"upkeep-choice-{language}");
            },
            language
        );

    [Fact, Trait("Category", "Pictures")]
    public void Supplies() =>
        draw(play =>
        {
            play.start("new");
            play.open<GUIPhaseIncome>();
            foreach (var source in play.sc.regions.regions.Where(region => region.isSupplySource))
                source.supplySource!.enabled = false;
            play.sc.current!.turnsSurvivedWithoutSupply = 1;
            play.open<GUIPhaseSupply>();
            Studio.save("supply");
            play.sc.phases.the<ZUN_PhaseReplacement>().replacementBought = 4;
            foreach (
                var unit in play
                    .sc.units.withSide(play.sc.players.current!.nationSide)!
                    .withCategory(UnitCategoryType.Combat)
                    .toUnit()
                    .Take(9)
            )
                unit.takeHit(1);
            var replacement = play.open<GUIPhaseReplacement>();
            for (int i = 0; i < 3; i++)
                play.hand.click(play.hand.find<UnitList>()[i]);
            play.hand.run(.5f);
            Studio.save("replacement");
        });

    [Fact, Trait("Category", "Pictures")]
    public void Purchases() =>
        draw(play =>
        {
            play.start("new");
            play.open<GUIPhaseIncome>();
            play.sc.players.current!.treasury = 42;
            foreach (
                var unit in play
                    .sc.units.withSide(play.sc.players.current!.nationSide)!
                    .withCategory(UnitCategoryType.Combat)
                    .toUnit()
                    .Take(9)
            )
                unit.takeHit(1);
            play.open<GUIPhasePurchase>();
            var list = play.hand.find<UnitList>();
            foreach (int entry in (int[])[0, 2, 1])
            {
                play.hand.click(list[entry]);
                play.hand.run(.2f);
                play.hand.click(play.hand.find<PlaceButtons>().children[1].children[0]);
                play.hand.run(.2f);
            }
            foreach (var button in play.hand.all<SaleButton>())
                play.hand.click(button);
            play.hand.click(list[1]);
            play.hand.run(3);
            Studio.save("purchase");
            play.open<GUIPhaseUnitDelivery>();
            Studio.save("delivery");
        });

    [Fact, Trait("Category", "Pictures")]
    public void Reinforcements() =>
        draw(play =>
        {
            play.start("new");
            play.expectArrivals(turn: 2);
            play.open<GUIPhaseReinforcements>();
            play.hand.click(play.hand.find<PlaceButtons>().children[1].children[0]);
            play.hand.run(.5f);
            Studio.save("reinforcements");
            play.hand.runUntil(() =>
            {
                if (play.hand.all<ArrivalList>(list => list.isSeen).Any())
                    return true;
                play.hand.tap(Keys.Enter);
                return false;
            });
            play.hand.run(1);
            Studio.save("reinforcements-arrived");
        });

    [Fact, Trait("Category", "Pictures")]
    public void Reinforcements_that_join_others() =>
        draw(play =>
        {
            play.start("new");
            play.expectArrivals(turn: 2);
            play.sc.phases.the<ZUN_PhaseReinforcement>().properties[^1].destType = ReinforcementDestination.OnFriendlyStack;
            play.open<GUIPhaseReinforcements>();
            play.hand.run(.5f);
            Studio.save("reinforcements-join");
        });

    [Fact, Trait("Category", "Pictures")]
    public void End_of_war() =>
        draw(play =>
        {
            play.start("new");
            play.open<GUIPhaseIncome>();
            play.sc.current!.debugSetLastTurn(1);
            play.open<GUIPhaseEndTurn>();
            Studio.save("end-of-turn");
            play.hand.tap(Keys.Enter);
            play.hand.run(.5f);
            Studio.save("end-of-turn-outcome");
            play.open<GUIEndGame>();
            play.hand.run(2);
            Studio.save("end-of-war");
        });

    [Fact, Trait("Category", "Pictures")]
    public void Summary() =>
        draw(play =>
        {
            play.start("new");
            // Waits until there were some battles, so that the summary has something to show.
            play.hand.runUntil(
                () =>
                {
                    if (
                        play.phaseScreen is GUISummaryWindow
                        && (play.sc.phases.the<ZUN_PhaseSummary>().numVictories > 0 || play.sc.currentTurn > 2)
                    )
                        return true;
                    play.passScreens();
                    if (play.scene.hud.isAwaitingPlayer)
                        play.hand.click(play.scene.hud.nextPhaseButton);
                    return false;
                },
                2000,
                "there is something to sum up"
            );
            play.hand.run(1);
            Studio.save("summary");
            foreach (string tab in (string[])["Sieges", "Losses", "Cards"])
            {
                play.hand.click(play.hand.find<Button>(button => button.text.StartsWith(L.str("Summary_" + tab))));
                play.hand.run(.3f);
                Studio.save("summary-" + tab.ToLowerInvariant());
            }
        });
}
