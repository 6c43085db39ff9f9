namespace Orvane.Rules;

/// <summary>All cards of the war in the order of the file, and the state that all card plays share.</summary>
public sealed partial class CardController() : ModelRegistry<QV_Card>("cards")
{
    /// <summary>The number of the card played last. Cards are numbered in the order in which they are played.</summary>
    public int playOrder { get; private set; }

    /// <summary>Cards whose effects have just acted. The screens still have to shake them.</summary>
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

    /// <summary>Removes all cards, and empties the queues of effects. Otherwise the next game would begin by ending effects of the previous
    /// game.</summary>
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

    /// <summary>Reads the definition of the cards from a scenario, or their state from a save. A faulty record is left out.</summary>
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
            // Only records from a save have the key `hasNoEffect`. A save does not define cards, so a card that the scenario no longer has
            // is skipped.
            if (this[id] == null && ParserUtil.has(record, "hasNoEffect"))
                continue;
            var card = this[id] ?? new QV_Card(id);
            card.fromDictionary(record);
            addCard(card);
            playOrder = Math.Max(playOrder, card.lastPlayOrder);
        }
        effectsById = null; // a save gives the effects the ids that modifiers refer to
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var card in this)
            card.updateIdModels(sc);
    }

    /// <summary>Above 0 while effects of cards are being applied. The war cannot be saved then.</summary>
    public int cardPlayLock { get; private set; }

    /// <summary>Raises cardPlayLock until the returned object is disposed.</summary>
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
