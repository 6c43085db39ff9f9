namespace Orvane.Rules.Tests;

public class BuyingTests
{
    [Theory]
    [InlineData(9, 18)]
    [InlineData(3, 40)]
    [InlineData(12, 5)]
    public void A_computer_never_spends_more_than_it_has(int offered, int price)
    {
        var (bought, left, _) = buy(100, offered, price);
        Assert.InRange(bought, 1, 100 / price);
        Assert.InRange(left, 0, 100 - bought * price);
    }

    [Theory]
    [InlineData(12, 3, 5)]
    [InlineData(60, 3, 20)]
    public void A_computer_does_not_save_money_while_it_can_buy_troops(int treasury, int offered, int price) =>
        Assert.Equal(Math.Min(offered, treasury / price), buy(treasury, offered, price).bought);

    [Fact]
    public void A_computer_buys_cards_even_if_it_could_buy_more_troops() => Assert.Equal(1, buy(40, 20, 3, cardsInDeck: 5).cards);

    static (int bought, int left, int cards) buy(int treasury, int offered, int price, int cardsInDeck = 0)
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        Some.card(sc, sc.players[0]!);
        foreach (var card in Some.deck(sc, sc.players[0]!, cardsInDeck))
            card.canBeDrawn = true;
        var home = Some.road(sc, "Home", "Away")[0];
        home.nationSide = red;
        var slot = (RegionAnchorProduction)home.addAnchor(RegionAnchorType.Production);
        for (int i = 0; i < offered; i++)
        {
            var unit = Some.unit($"recruit {i}", red[0]);
            (unit.canBeBought, unit.poolStatus, unit.pProductionCost, unit.produceEverywhere) = (
                true,
                UnitStatusType.In_Force_Pool,
                new BasicResources(price, 0),
                true
            );
            sc.units.add(unit);
            slot.addProductible(Some.stack(unit));
        }
        red.treasury = treasury;
        var shop = sc.phases.the<ZUN_PhasePurchase>();
        Assert.True(shop.initialize(sc));
        var planner = shop.planner;
        SystemUtil.forceRNG([.. Enumerable.Repeat(0, 50)]); // the random numbers favour every purchase
        planner.buy(sc);
        int bought = home.unitsInProduction()?.count ?? 0;
        int cards = shop.boughtCards;
        shop.endExecute(sc);
        return (bought, red.treasury, cards);
    }
}
