namespace Orvane.Rules.Tests;

public class CardDrawTests
{
    // It is turn 3 with a tension of 5, and two of the three other cards have been played.
    [Theory]
    [InlineData("turns 3 to 0", true)]
    [InlineData("turns 1 to 2", false)]
    [InlineData("tension 5 to 6", true)]
    [InlineData("tension 6 to 9", false)]
    [InlineData("all of the others", false)]
    [InlineData("any of the others", true)]
    [InlineData("none of the others", false)]
    [InlineData("1 to 2 of the others", true)]
    [InlineData("forced in turn 4", false)]
    [InlineData("out of the game", false)]
    [InlineData("cancelled", false)]
    public void A_card_can_be_drawn_only_when_its_rules_allow_it(string rule, bool canBeDrawn)
    {
        var (sc, _) = Some.cardGame();
        sc.current!.tensionIndex = 5;
        var player = sc.players[0]!;
        var others = Some.deck(sc, player, 3);
        foreach (var played in others.Take(2))
        {
            played.alreadyLoaded = true;
            played.fromDictionary(new() { ["playTurns"] = new List<object?> { 1L } });
        }
        var card = Some.deck(sc, player, 1)[0];
        var words = rule.Split(' ');
        switch (words[^1])
        {
            case "others":
                (card.drawIfOtherCards, card.neededCards, card.minCardsNeeded, card.maxCardsNeeded) = (true, others, 1, 2);
                card.neededCardsOp = words[0] switch
                {
                    "all" => ConditionOptionsOperator.AllOptions,
                    "any" => ConditionOptionsOperator.AnyOption,
                    "none" => ConditionOptionsOperator.NoneOption,
                    _ => ConditionOptionsOperator.InRange,
                };
                break;
            case "4":
                (card.forceDrawOnTurn, card.forcedDrawTurn) = (true, 4);
                break;
            case "game":
                card.isRemovedFromGame = true;
                break;
            case "cancelled":
                card.hasNoEffect = true;
                break;
            default:
                var (from, to) = (int.Parse(words[1]), int.Parse(words[3]));
                if (words[0] == "turns")
                    (card.inDeckDuringTurnRange, card.firstTurn, card.lastTurn) = (true, from, to);
                else
                    (card.inDeckIfTIInRange, card.minTI, card.maxTI) = (true, from, to);
                break;
        }

        player.updateDeck(sc.current);

        Assert.Equal(canBeDrawn, card.canBeDrawn);
    }

    [Fact]
    public void The_top_card_is_drawn_but_a_forced_one_comes_first()
    {
        var (sc, _) = Some.cardGame();
        var player = sc.players[0]!;
        var cards = Some.deck(sc, player, 4);
        cards[3].cannotBeBought = true;
        player.updateDeck(sc.current);

        Assert.Same(cards[2], player.drawCard(isPurchase: true));
        Assert.Same(cards[3], player.drawCard(isPurchase: false));
        (cards[0].forceDrawOnTurn, cards[0].forcedDrawTurn, cards[0].cannotBeBought) = (true, sc.currentTurn, true);
        player.updateDeck(sc.current);
        Assert.Same(cards[0], player.drawCard(isPurchase: true));

        Assert.Equal((3, 1), (player.cardsInHandCount, player.totalCardsInDeckCount));
        cards[0].tutorial = true;
        player.nationSide!.maxCardsInHand = 1;
        Assert.Equal(1, player.numCardsToDiscard(allowExtraCardsAfterPurchase: false, GamePhaseType.Purchase));
        Assert.Equal(0, player.numCardsToDiscard(allowExtraCardsAfterPurchase: true, GamePhaseType.Purchase));
    }
}
