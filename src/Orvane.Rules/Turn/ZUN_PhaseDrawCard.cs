namespace Orvane.Rules;

/// <summary>The phase in which the player draws the cards of the turn.</summary>
public class ZUN_PhaseDrawCard : QV_Phase
{
    /// <summary>Whether the cards of the turn have been drawn. Saved, so that a war loaded in this phase does not draw again.</summary>
    public bool cardsDrawn { get; private set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.DrawCard, screen: false);
        showNextPhaseButton = true;
        cardsDrawn = false;
    }

    public override bool canExecute(ScenarioController sc) => sc.current!.normalCardDrawnPerTurn > 0;

    public override async Task execute(ScenarioController sc)
    {
        var (player, cardPlay) = (sc.players.current!, new CardPlay(sc));
        if (cardsDrawn)
            await cardPlay.playNewCards(player);
        else
        {
            cardsDrawn = true; // set before the first wait, because the cards are drawn by then
            await cardPlay.drawCards(player, sc.current!.normalCardDrawnPerTurn, false);
        }
        await base.execute(sc);
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["cardsDrawn"] = cardsDrawn;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary is not { Count: > 0 })
            return false;
        cardsDrawn = ParserUtil.getBooleanFromDict(dictionary, "cardsDrawn", cardsDrawn);
        return base.fromDictionary(dictionary);
    }
}
