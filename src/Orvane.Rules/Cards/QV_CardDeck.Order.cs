namespace Orvane.Rules;

public sealed partial class QV_CardDeck
{
    public QV_Card? getRandomCard() => count == 0 ? null : pCards[SystemUtil.randomRange(0, count - 1)];

    public void shuffle()
    {
        if (count > 0)
            ListUtil.shuffle(pCards);
    }

    /// <summary>Shuffles only the top cards of the deck. `nLast` is the number of these cards.</summary>
    public void shuffleEnd(int nLast)
    {
        if (count > 0)
            ListUtil.shuffleEnd(pCards, nLast);
    }

    /// <summary>Puts all cards in a new order. The card at index i moves to newOrder[i].</summary>
    public void reorder(List<int> newOrder) => ListUtil.reorder(pCards, newOrder);

    /// <summary>Puts the top cards in a new order. The length of `newOrder` is the number of these cards. The card at index i among them
    /// moves to newOrder[i].</summary>
    public void reorderEnd(List<int> newOrder) => ListUtil.reorderEnd(pCards, newOrder);
}
