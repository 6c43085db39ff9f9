namespace Orvane.Rules;

/// <summary>Every card of the game in file order, and what the play of cards needs across the game.</summary>
public sealed partial class CardController() : ModelRegistry<QV_Card>("cards")
{
    /// <summary>The last play-order number given out.</summary>
    public int playOrder { get; private set; }

    /// <summary>Cards whose effect has just acted; the table shakes them.</summary>
    public QV_CardDeck recentlyActiveCards { get; } = new();
    public List<CardEffect> effectsToDeactivate { get; } = [];
    public List<CardEffect> effectsToDiceTest { get; } = [];

    public List<QV_Card> toList => [.. this];
    public QV_CardDeck toDeck => new(this);

    public void addCard(QV_Card? card)
    {
        if (card == null || contains(card))
            return;
        register(card);
        effectsById = null;
    }

    /// <summary>Nothing of the last game stays, or the next one would begin by ending its effects.</summary>
    public override void reset()
    {
        base.reset();
        effectsById = null;
        playOrder = 0;
        recentlyActiveCards.clear();
        effectsToDeactivate.Clear();
        effectsToDiceTest.Clear();
    }

    protected override QV_Card create(Guid id, Dictionary<string, object?> entry) => new(id);

    /// <summary>The scenario's file defines the cards, a save's file lays their state over them. One bad record costs one card.</summary>
    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (ParserUtil.getFromDict<IList>(dictionary, "cards") is not { } records)
            return false;
        foreach (object? one in records)
        {
            if (one is not Dictionary<string, object?> record || QV_CoreModel.idFromDictionary(record) is var id && id == Guid.Empty)
            {
                Debugger.LogWarning(
                    $"The card {ParserUtil.getStringFromDict(one as Dictionary<string, object?>, "name", "")} has no id and is left out."
                );
                continue;
            }
            // A save tells only what has happened to a card. One that the scenario no longer has is no card any more.
            if (this[id] == null && ParserUtil.has(record, "hasNoEffect"))
                continue;
            var card = this[id] ?? new QV_Card(id);
            card.fromDictionary(record);
            addCard(card);
            playOrder = Math.Max(playOrder, card.lastPlayOrder);
        }
        effectsById = null; // a save brings the ids that its modifiers name
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var card in this)
            card.updateIdModels(sc);
    }

    /// <summary>Above 0 while a card is being applied: no other card is played then, and no save is written.</summary>
    public int cardPlayLock { get; private set; }

    /// <summary>Holds the lock until disposed.</summary>
    public IDisposable lockCardPlay()
    {
        cardPlayLock++;
        return new Held(this);
    }

    sealed class Held(CardController cards) : IDisposable
    {
        public void Dispose() => cards.cardPlayLock--;
    }

    public int nextPlayOrder() => ++playOrder;

    public void addToRecentlyActive(QV_Card? card) => recentlyActiveCards.addCard(card);

    public void clearRecentlyActive() => recentlyActiveCards.clear();
}
