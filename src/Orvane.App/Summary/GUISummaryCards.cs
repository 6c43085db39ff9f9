namespace Orvane.App;

/// <summary>The page of the summary with the cards that each side has played.</summary>
sealed class GUISummaryCards : SummaryPlayers
{
    public GUISummaryCards(ZUN_PhaseSummary phase, ScenarioController sc) =>
        build(
            sc,
            phase.numPlayedCards,
            player => [figure("card", phase.numPlayedCards(player))],
            player => cardsOf(phase.playedCards.GetValueOrDefault(player) ?? [])
        );

    static Node cardsOf(List<QV_Card> cards) =>
        cards.Count == 0
            ? SummaryLines.nothing("Summary_NoCard")
            : new ScrollView(
                new Row
                {
                    gap = 18,
                    padding = 8,
                    children = { cards.Select(card => new CardFace(card)) },
                }
            )
            {
                stretch = Stretch.Both,
                // If the sides above fill two rows, the page is too low for a whole card.
                scrolls = Stretch.Both,
            };
}
