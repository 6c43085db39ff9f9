namespace Orvane.Rules;

public sealed partial class QV_CardDeck
{
    public QV_Card? getRandomCard() => count == 0 ? null : pCards[SystemUtil.randomRange(0, count - 1)];

    public void shuffle()
    {
        if (count > 0)
            ListUtil.shuffle(pCards);
    }

    /// <summary>Shuffles the top cards only.</summary>
    public void shuffleEnd(int nLast)
    {
        if (count > 0)
            ListUtil.shuffleEnd(pCards, nLast);
    }

    /// <summary>The card at index i moves to newOrder[i].</summary>
    public void reorder(List<int> newOrder) => ListUtil.reorder(pCards, newOrder);

    /// <summary>The same among the top cards, as many as the order names.</summary>
    public void reorderEnd(List<int> newOrder) => ListUtil.reorderEnd(pCards, newOrder);
}
