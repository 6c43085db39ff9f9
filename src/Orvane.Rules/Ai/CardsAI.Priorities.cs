namespace Orvane.Rules;

// Rates cards: for playing, drawing and discarding.
public partial class CardsAI
{
    const int conditionDiscardBonus = 100,
        maxDiscardPriority = 10000;

    public int cardPlayPriority(QV_Card? card) => card is { isPlayable: true } ? worth(card) : int.MinValue;

    int worth(QV_Card card)
    {
        int priority = card.aiPriority;
        if (card.aiLatestPlayTurn > 0)
            priority += maxPlayPriority / Math.Max(1, card.aiLatestPlayTurn - sc.currentTurn + 1);

        // Cards with conditions get a bonus, which grows as fewer turns are left to play them.
        priority += (card.conditions?.Count ?? 0) * conditionPlayBonus;
        foreach (var condition in conditionsLeft(card, sc.currentTurn).OfType<TurnNumberCond>())
        {
            int turnsLeft = condition.lastTurn + 1 - sc.currentTurn;
            priority = turnsLeft < 1 ? int.MinValue : priority + maxPlayPriority / turnsLeft;
        }
        return priority;
    }

    public static int cardDrawPriority(QV_Card? card) => card?.aiPriority ?? int.MinValue;

    /// <summary>How soon the computer discards the card: the card with the highest number goes first. Conditions raise the number, because
    /// a card with many of them may never be playable.</summary>
    public static int cardDiscardPriority(QV_Card? card, int currentTurn)
    {
        if (card == null || currentTurn < 0)
            return int.MinValue;
        if (card.hasNoEffect || card.aiDiscardMode == CardAIDiscardMode.Always)
            return maxDiscardPriority;
        if (card.aiDiscardMode == CardAIDiscardMode.Never)
            return int.MinValue;

        int priority = 0;
        foreach (var condition in conditionsLeft(card, currentTurn))
        {
            if (condition is not TurnNumberCond turns)
                priority += conditionDiscardBonus;
            else if (turns.lastTurn < currentTurn)
                return maxDiscardPriority;
        }
        return priority - card.aiPriority;
    }

    /// <summary>Returns the conditions that count for the computer's choice. If the card needs only one of its conditions, those whose
    /// turns are over are left out as long as others remain. Without this, the computer would discard a card for every winter after the
    /// first winter.</summary>
    static List<CardCondition> conditionsLeft(QV_Card card, int currentTurn)
    {
        var all = card.conditions ?? [];
        if (card.conditionsOp != CardConditionsOperator.AnyCondition)
            return all;
        var left = all.FindAll(condition => condition is not TurnNumberCond turns || turns.lastTurn >= currentTurn);
        return left.Count > 0 ? left : all;
    }

    // Does not check whether the opponent can play the card now, because that may change by the opponent's next turn.
    public int cardDiscardPriorityOpponent(QV_Card? card) => card == null || side.Equals(card.side) ? int.MinValue : worth(card);

    public static int numMaxDiscardPriority(QV_CardDeck cards, int currentTurn) => cards.Count(card => mustGo(card, currentTurn));

    public static bool containsMaxDiscardPriority(QV_CardDeck cards, int currentTurn) => cards.Any(card => mustGo(card, currentTurn));

    static bool mustGo(QV_Card card, int currentTurn) => cardDiscardPriority(card, currentTurn) >= maxDiscardPriority * almost;

    public QV_CardDeck removeHighestDiscardPriorities(QV_CardDeck cards) => new(cards.Where(card => !mustGo(card, sc.currentTurn)));

    public bool containsMaxPlayPriority(QV_CardDeck cards) => cards.Any(card => cardPlayPriority(card) >= maxPlayPriority * almost);

    /// <summary>One of the playable cards with the highest priority, at random. Null when no card is playable;
    /// no random number is taken then.</summary>
    public QV_Card? highestPlayPriorityCard(QV_CardDeck cards)
    {
        var playable = cards.withPlayability(true);
        if (playable.count == 0)
            return null;
        int highest = playable.Max(cardPlayPriority);
        return new QV_CardDeck(playable.Where(card => cardPlayPriority(card) == highest)).getRandomCard();
    }

    public QV_CardDeck selectCardsToDraw(QV_CardDeck? deck, int numToDraw) => best(deck, numToDraw, cardDrawPriority);

    public QV_CardDeck? selectOwnCardsToDiscard(QV_CardDeck? cards, int numToDiscard) =>
        numToDiscard < 1 || cards is not { count: > 0 }
            ? null
            : best(cards.withSide(side), numToDiscard, card => cardDiscardPriority(card, sc.currentTurn));

    public QV_CardDeck? selectOpponentsCardsToDiscard(QV_CardDeck? cards, int numToDiscard) =>
        numToDiscard < 1 || cards is not { count: > 0 } ? null : best(cards.withoutSide(side), numToDiscard, cardDiscardPriorityOpponent);

    static QV_CardDeck best(QV_CardDeck? deck, int number, Func<QV_Card, int> priority)
    {
        if (deck == null || number < 1)
            return new();
        if (number >= deck.count)
            return new(deck);
        var shuffled = new QV_CardDeck(deck);
        shuffled.shuffle();
        return new(shuffled.OrderByDescending(priority).Take(number));
    }
}
