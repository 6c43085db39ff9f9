namespace Orvane.Rules;

/// <summary>The phase in which the player gets the cards that were bought.</summary>
public class ZUN_PhasePurchaseCards : QV_Phase
{
    /// <summary>The number of bought cards that the player has not got yet. Saved, because they have been paid for.</summary>
    public int cardsToBuy { get; set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.PurchaseCards, screen: false);
        showNextPhaseButton = true;
        showTitle = false;
        cardsToBuy = 0;
    }

    public override bool canExecute(ScenarioController sc) => cardsToBuy > 0;

    public override bool initialize(ScenarioController sc) => base.initialize(sc) || sc.phases.hasNewCards;

    public override async Task execute(ScenarioController sc)
    {
        var (player, cardPlay) = (sc.players.current!, new CardPlay(sc));
        int bought = cardsToBuy;
        cardsToBuy = 0; // set before the first wait, because the cards are drawn by then
        if (sc.phases.hasNewCards)
            await cardPlay.playNewCards(player);
        else
            await cardPlay.drawCards(player, bought, true);
        await base.execute(sc);
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["cardsToBuy"] = cardsToBuy;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        cardsToBuy = ParserUtil.getInt32FromDict(dictionary, "cardsToBuy", cardsToBuy);
        return base.fromDictionary(dictionary);
    }
}
