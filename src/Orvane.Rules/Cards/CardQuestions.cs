namespace Orvane.Rules;

/// <summary>Asks which card the player plays next. The answer null ends this opportunity to play cards.</summary>
public sealed class CardToPlay(QV_Player player, GamePhaseType phaseType, BattleController? battle) : Question
{
    bool chosen;
    public QV_Player player { get; } = player;
    public GamePhaseType phaseType { get; } = phaseType;
    public BattleController? battle { get; } = battle;

    /// <summary>The number of cards that the player must discard if the answer is null.</summary>
    public int numToDiscard { get; init; }

    /// <summary>Whether this is the first question of a series. After each card played, the player may be asked for another one.</summary>
    public bool opensWindow { get; init; }

    /// <summary>Whether the player has just drawn cards.</summary>
    public bool afterDraw { get; init; }
    public QV_Card? card { get; private set; }
    public override bool isAnswered => chosen;

    /// <summary>Whether the hand contains a card that must be played first and can be played now. Until it has been played, the player can
    /// neither play another card nor stop playing cards.</summary>
    public bool mustPlay => player.cardsInHand.hasForcedPlayCards;
    public QV_CardDeck playableCards => mustPlay ? player.cardsInHand.forcedPlayCards : player.cardsInHand.withPlayability(true);

    public bool choose(QV_Card? card)
    {
        if (card == null ? mustPlay : !playableCards.contains(card))
            return false;
        this.card = card;
        return chosen = true;
    }

    public override void answerAtOnce() => choose(mustPlay ? playableCards[0] : null);
}

/// <summary>Asks the player to choose some of the cards on offer.</summary>
public abstract class CardsQuestion(QV_Player player, QV_CardDeck cards, int min, int max) : Question
{
    bool done;
    public QV_Player player { get; } = player;

    public QV_CardDeck cards { get; } = cards;
    public int min { get; } = min;
    public int max { get; } = max;
    public List<QV_Card> selection { get; private set; } = [];
    public override bool isAnswered => done;

    /// <summary>Answers the question with these cards. False if the number is wrong or a card is not on offer: the question then stays
    /// open.</summary>
    public bool choose(IEnumerable<QV_Card> chosen)
    {
        List<QV_Card> picked = [.. chosen.Distinct()];
        if (picked.Count < min || picked.Count > max || !picked.TrueForAll(cards.contains))
            return false;
        selection = picked;
        return done = true;
    }

    public override void answerAtOnce() => choose(cards.ToList().TakeLast(min));
}

/// <summary>Asks which cards of the deck the player wants to draw.</summary>
public sealed class CardsToDraw(QV_Player player, QV_CardDeck drawable, int number) : CardsQuestion(player, drawable, number, number);

/// <summary>Asks which cards to discard because of the hand limit.</summary>
public sealed class CardsToDiscard(QV_Player player, QV_CardDeck hand, int number) : CardsQuestion(player, hand, number, number);

/// <summary>Asks which cards of the opponents to discard. The player may also choose fewer, or none.</summary>
public sealed class OpponentsCardsToDiscard(QV_Player player, List<QV_Player> opponents, QV_CardDeck cards, int number, bool backFace)
    : CardsQuestion(player, cards, 0, Math.Min(number, cards.count))
{
    public List<QV_Player> opponents { get; } = opponents;

    /// <summary>Whether the cards are shown face down.</summary>
    public bool backFace { get; } = backFace;
}

/// <summary>Asks in which order to put the top cards of the deck. The last one will be on top.</summary>
public sealed class CardsToOrder(QV_CardDeck cards) : Question
{
    public QV_CardDeck cards { get; } = cards;
    public List<QV_Card>? order { get; private set; }
    public override bool isAnswered => order != null;

    public bool choose(IEnumerable<QV_Card> wanted)
    {
        List<QV_Card> ordered = [.. wanted.Distinct()];
        if (ordered.Count != cards.count || !ordered.TrueForAll(cards.contains))
            return false;
        order = ordered;
        return true;
    }

    public override void answerAtOnce() => choose(cards);
}

/// <summary>Waits until a human player throws the die. The rules decide what it shows.</summary>
public sealed class DieToThrow : Question
{
    bool thrown;
    public override bool isAnswered => thrown;

    public void throwDie() => thrown = true;

    public override void answerAtOnce() => throwDie();
}
