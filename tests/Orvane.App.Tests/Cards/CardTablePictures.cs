using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class CardTablePictures
{
    [Fact, Trait("Category", "Pictures")]
    public void Cards() =>
        PlayedProgram.draw(play =>
        {
            var hand = play.hand;
            play.start("new");
            hand.runUntil(() => hand.stage.screens.top is GUIPhaseBeginTurn, 60);
            hand.run(1);
            Studio.save("begin-turn");
            List<string> seen = [];
            hand.runUntil(
                () =>
                {
                    if (
                        hand.stage.screens.top is { } top
                        && !seen.Contains(top.name)
                        && top is GUICards or GUICardChoice or GUICardDiceWindow
                    )
                    {
                        hand.run(1);
                        seen.Add(top.name);
                        Studio.save("cards-" + top.name);
                    }
                    play.dismiss();
                    return play.scene.hud.isAwaitingPlayer;
                },
                3000
            );
            hand.run(2);
            Studio.save("hand-on-map");

            var (sc, player) = (play.sc, play.sc.players.current!);
            show(CardEffectGUIFeedbackType.DamagedUnits, "card-losses");
            show(CardEffectGUIFeedbackType.ExamineOpponentStacks, "card-examine");
            show(CardEffectGUIFeedbackType.UnitsHealed, "card-healed");
            show(CardEffectGUIFeedbackType.TreasuryChange, "card-treasury");

            void show(CardEffectGUIFeedbackType type, string name)
            {
                Task shown;
                using (hand.stage.loop.hold())
                    shown = play.scene.cards.show([new EffectShown(SomeFeedback.of(type, sc), player)]);
                picture(name);
                Assert.Null(shown.Exception);
            }

            ask(new CardsToDiscard(player, player.cardsInHand, 2), "card-discard");
            ask(new CardsToOrder(new(player.deck.TakeLast(4))), "card-order");
            ask(new CardsToDraw(player, player.deck, 1), "card-draw-pile");
            var other = sc.players.First(one => one != player);
            ask(new OpponentsCardsToDiscard(player, [other], other.cardsInHand, 1, true), "card-opponents");
            var march = sc.cards.First(card => card.side == player.nationSide && card.name == "Forced March");
            Assert.True(march.mainEffects![0].canBeApplied(sc, null, CardEffectTargetType.None, false, false));
            ask(Assert.Single(march.mainEffects[0].init(null)!), "card-targets", march);
            using (hand.stage.loop.hold())
                _ = play.scene.cards.show([new CardPlayed(other, other.cardsInHand[0]!)]);
            picture("card-opponent-plays");

            var die = (player.cardsInHand[0]!.mainEffects![0], sc.players.with("Sorrin")!);
            (die.Item1.minDice, die.Item1.maxDice) = (0, 6);
            using (hand.stage.loop.hold())
                _ = play.scene.cards.show([new EffectDieRolled(die.Item1, 3, true)]);
            hand.run(.5f);
            hand.tap(Keys.Enter);
            picture("card-die");
            die.Item2.playerType = PlayerType.Human;
            using (hand.stage.loop.hold())
                _ = play.scene.seats.give(die.Item2);
            picture("seat-change");

            void ask(Question question, string name, QV_Card? aimed = null)
            {
                using (hand.stage.loop.hold())
                    _ = play.scene.cards.ask(question);
                hand.run(.3f);
                if (hand.all<CardView>().FirstOrDefault(card => card.screen is GUICardChoice) is { } card)
                    hand.click(card);
                if (aimed != null)
                {
                    ((GUICards)hand.stage.screens.top!).layOut(aimed);
                    hand.click(hand.find<Choice>());
                }
                picture(name);
            }

            void picture(string name)
            {
                hand.run(1);
                Studio.save(name);
                using (hand.stage.loop.hold())
                    while (hand.stage.screens.top is not GameScene)
                        hand.stage.screens.top!.close();
                // The closed screens keep the rules waiting for a moment longer.
                hand.run(1);
            }
        });
}
