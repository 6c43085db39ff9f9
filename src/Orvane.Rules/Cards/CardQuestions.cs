namespace Orvane.Rules;

/// <summary>Which card next? None ends the card window.</summary>
public sealed class CardToPlay(QV_Player player, GamePhaseType phaseType, BattleController? battle) : Question
{
    bool chosen;
    public QV_Player player { get; } = player;
    public GamePhaseType phaseType { get; } = phaseType;
    public BattleController? battle { get; } = battle;

    /// <summary>Above 0 when the answer "none" leads to a discard of that many cards.</summary>
    public int numToDiscard { get; init; }

    /// <summary>The first question of its window.</summary>
    public bool opensWindow { get; init; }

    /// <summary>Asked right after cards were drawn.</summary>
    public bool afterDraw { get; init; }
    public QV_Card? card { get; private set; }
    public override bool isAnswered => chosen;

    /// <summary>While the hand holds a playable forced card, nothing else may be played and the window stays open.</summary>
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

/// <summary>Choose cards out of those on offer.</summary>
public abstract class CardsQuestion(QV_Player player, QV_CardDeck cards, int min, int max) : Question
{
    bool done;
    public QV_Player player { get; } = player;

    /// <summary>The cards on offer.</summary>
    public QV_CardDeck cards { get; } = cards;
    public int min { get; } = min;
    public int max { get; } = max;
    public List<QV_Card> selection { get; private set; } = [];
    public override bool isAnswered => done;

    /// <summary>False, and nothing changes, when the number or a card does not fit.</summary>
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

/// <summary>Draw cards of one's choice from the deck.</summary>
public sealed class CardsToDraw(QV_Player player, QV_CardDeck drawable, int number) : CardsQuestion(player, drawable, number, number);

/// <summary>Discard down to the hand limit.</summary>
public sealed class CardsToDiscard(QV_Player player, QV_CardDeck hand, int number) : CardsQuestion(player, hand, number, number);

/// <summary>Discard cards from the hands of opponents; fewer, even none, will do.</summary>
public sealed class OpponentsCardsToDiscard(QV_Player player, List<QV_Player> opponents, QV_CardDeck cards, int number, bool backFace)
    : CardsQuestion(player, cards, 0, Math.Min(number, cards.count))
{
    public List<QV_Player> opponents { get; } = opponents;

    /// <summary>The cards are shown face down.</summary>
    public bool backFace { get; } = backFace;
}

/// <summary>Put the examined top of the deck in order. The last card will be on top.</summary>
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

/// <summary>A person throws the die by hand. What it shows is drawn by the rules.</summary>
public sealed class DieToThrow : Question
{
    bool thrown;
    public override bool isAnswered => thrown;

    public void throwDie() => thrown = true;

    public override void answerAtOnce() => throwDie();
}
