namespace Orvane.Rules;

/// <summary>An ordered list of cards, each at most once. The last card is the top of the deck, index 0 the bottom.</summary>
public sealed partial class QV_CardDeck : IEnumerable<QV_Card>
{
    readonly List<QV_Card> pCards = [];

    public QV_CardDeck() { }

    public QV_CardDeck(QV_CardDeck? deck) => addCards(deck);

    public QV_CardDeck(IEnumerable<QV_Card>? cards) => pCards.AddRange(cards ?? []);

    public int count => pCards.Count;
    public QV_Card? this[int index] => index >= 0 && index < pCards.Count ? pCards[index] : null;

    public int indexOf(QV_Card? card) => card == null ? -1 : pCards.IndexOf(card);

    public bool contains(QV_Card? card) => indexOf(card) >= 0;

    /// <summary>Inserts the card at this position. 0 is the bottom, a negative number means the top.</summary>
    public void addCard(QV_Card? card, int pos = -1)
    {
        if (card == null || contains(card))
            return;
        pCards.Insert(pos < 0 ? pCards.Count : Math.Min(pos, pCards.Count), card);
    }

    public void addCards(IEnumerable<QV_Card>? cards)
    {
        foreach (var card in cards?.ToList() ?? [])
            addCard(card);
    }

    public void removeCard(QV_Card? card)
    {
        int index = indexOf(card);
        if (index >= 0)
            pCards.RemoveAt(index);
    }

    public void clear() => pCards.Clear();

    public List<QV_Card> ToList() => [.. pCards];

    public IEnumerator<QV_Card> GetEnumerator() => pCards.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => $"[CardDeck: count={count} cards={string.Concat(pCards.Select(card => card.name + "; "))}]";
}
