namespace Orvane.Rules;

/// <summary>Every card of the game, and what the play of cards needs across it.</summary>
public sealed partial class CardController : CoreController
{
    /// <summary>The last play-order number given out.</summary>
    public int playOrder { get; private set; }
    readonly QV_CardDeck cards = new();

    /// <summary>Cards whose effect has just acted; the table shakes them.</summary>
    public QV_CardDeck recentlyActiveCards { get; } = new();
    public List<CardEffect> effectsToDeactivate { get; } = [];
    public List<CardEffect> effectsToDiceTest { get; } = [];

    public int count => cards.count;
    public List<QV_Card> toList => cards.ToList();
    public QV_CardDeck toDeck => new(cards);
    public QV_Card[] toArray => cards.ToArray();
    public QV_Card? this[int index] => cards[index];
    public QV_Card? this[Guid id] => throw new NotImplementedException();
    public bool contains(QV_Card? card) => cards.contains(card);

    public void addCard(QV_Card? card) => cards.addCard(card);

    public void removeCard(QV_Card? card) => cards.removeCard(card);

    /// <summary>Nothing of the last game stays, or the next one would begin by ending its effects.</summary>
    public void reset()
    {
        cards.clear();
        playOrder = 0;
        recentlyActiveCards.clear();
        effectsToDeactivate.Clear();
        effectsToDiceTest.Clear();
    }

    public int nextPlayOrder() => ++playOrder;

    public void addToRecentlyActive(QV_Card? card) => recentlyActiveCards.addCard(card);
    public void clearRecentlyActive() => recentlyActiveCards.clear();
}
