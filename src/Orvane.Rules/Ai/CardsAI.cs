namespace Orvane.Rules;

/// <summary>Decides for a computer player which cards to play and when, which to draw, and which to discard.</summary>
public partial class CardsAI
{
    const int conditionPlayBonus = 10,
        maxPlayPriority = 100,
        firstCardPlayProba = 67,
        extraCardProbaDrop = 10;
    const float almost = 0.9f,
        priorityToProba = 0.33f;

    readonly ScenarioController sc;
    readonly QV_Player cardPlayer;
    readonly Dictionary<QV_Card, QV_UnitStack> mindRequests = [];
    BattleController? battleCtrl;

    public CardsAI(QV_Player player, ScenarioController sc)
    {
        (cardPlayer, this.sc) = (player, sc);
        player.aiMind?.registerCardsAI(this);
    }

    public QV_Phase? currentPhase { get; private set; }
    public GamePhaseType currentPhaseType => currentPhase?.type ?? GamePhaseType.None;

    /// <summary>The cards that the computer has chosen to play since the last `initSession`, in order. The more there are, the less likely
    /// it plays another one.</summary>
    public QV_CardDeck playedCards { get; } = new();

    QV_NationSide side => cardPlayer.nationSide!;

    /// <summary>Begins a new opportunity to play cards, in a phase or in a battle. False without a phase.</summary>
    public bool initSession(QV_Phase? phase, BattleController? battleController)
    {
        if (phase == null)
            return false;
        (currentPhase, battleCtrl) = (phase, battleController);
        playedCards.clear();
        return true;
    }

    public QV_CardDeck getCardsInHand() => cardPlayer.cardsInHand;

    /// <summary>Asks for this card to be played on this stack. A later request for the same card replaces the first.</summary>
    public void mindRequestCardToPlay(QV_Card card, QV_UnitStack stackTarget) => mindRequests[card] = new(stackTarget);

    /// <summary>Removes all requests to play certain cards, because they belong to the last plan. They are not saved, so a loaded war would
    /// not have them either.</summary>
    public void forgetRequests() => mindRequests.Clear();

    public QV_Card? selectCardToPlay() => selectCardToPlay(getCardsInHand());

    public QV_Card? selectCardToPlay(QV_CardDeck? cards)
    {
        if (cards == null || currentPhase == null)
            return null;
        var playable = new QV_CardDeck(
            harmless(cards.withPlayability(true)).Where(card => !hastens(card) || mindRequests.ContainsKey(card))
        );
        return noted(
            getCardsInHand().hasForcedPlayCards ? highestPlayPriorityCard(getCardsInHand().forcedPlayCards)
            : playable.count == 0 ? null
            : containsMaxPlayPriority(playable) ? highestPlayPriorityCard(playable)
            : decidePlayCard(playable)
        );
    }

    /// <summary>Returns the cards without those that would lose the war at once.</summary>
    QV_CardDeck harmless(QV_CardDeck cards) =>
        new(cards.Where(card => !(card.mainEffects ?? []).OfType<TensionIndexChangeEffect>().Any(alarmsTooMany)));

    bool alarmsTooMany(TensionIndexChangeEffect effect) =>
        sc.current is { } scenario
        && effect.valueChange is { } change
        && scenario.isLostAt(change.getResultingValue(scenario.tensionIndex), side);

    /// <summary>Whether the card gives armies more move points. The computer plays such a card only when the planner asks for it, because
    /// otherwise no move would use these points. The planner never asks for cards that hasten fleets or aircraft.</summary>
    static bool hastens(QV_Card card) =>
        card.mainEffects?.Exists(effect =>
            effect is MovementPointsChangeEffect { isForArmies: true } && effect.valueChange?.getResultingValue(0) > 0
        ) == true;

    QV_Card? noted(QV_Card? card)
    {
        if (card != null)
            playedCards.addCard(card);
        return card;
    }

    QV_Card? decidePlayCard(QV_CardDeck cards) =>
        currentPhaseType switch
        {
            GamePhaseType.Battle => decidePlayCardBattle(cards),
            GamePhaseType.Siege when playedCards.count > 1 => null,
            var phase when hasChance(phase) => decidePlayCardInHand(cards),
            _ => null,
        };

    static bool hasChance(GamePhaseType phase) =>
        phase
            is GamePhaseType.DrawCard
                or GamePhaseType.Reinforcements
                or GamePhaseType.Income
                or GamePhaseType.Maintenance
                or GamePhaseType.Purchase
                or GamePhaseType.Supply
                or GamePhaseType.AerialMovement
                or GamePhaseType.NavalMovement
                or GamePhaseType.LandMovement
                or GamePhaseType.Siege
                or GamePhaseType.AerialBackMovement
                or GamePhaseType.AerialDefenseMovement
                or GamePhaseType.UnitDelivery
                or GamePhaseType.EndTurn;

    // With a full hand the computer always plays a card.
    QV_Card? decidePlayCardInHand(QV_CardDeck cards) =>
        getCardsInHand().count < side.maxCardsInHand ? decidePlayCardCommon(cards) : highestPlayPriorityCard(cards);

    QV_Card? decidePlayCardCommon(QV_CardDeck cards)
    {
        if (cards.FirstOrDefault(mindRequests.ContainsKey) is { } wanted)
            return wanted;
        return playIfLikely(highestPlayPriorityCard(cards), firstCardPlayProba - playedCards.count * extraCardProbaDrop);
    }

    QV_Card? playIfLikely(QV_Card? card, int chance) =>
        card != null && chance + (int)(cardPlayPriority(card) * priorityToProba) >= SystemUtil.randomRange(1, 100) ? card : null;

    public QV_Card? selectCardToPlayAfterDraw(int numCardsToDiscard) => selectCardToPlayAfterDraw(getCardsInHand(), numCardsToDiscard);

    public QV_Card? selectCardToPlayAfterDraw(QV_CardDeck cards, int numCardsToDiscard)
    {
        if (currentPhase == null || !getCardsInHand().hasPlayableCards)
            return null;
        if (getCardsInHand().hasForcedPlayCards)
            return noted(highestPlayPriorityCard(getCardsInHand().forcedPlayCards));

        var candidates = removeHighestDiscardPriorities(harmless(cards.withPlayability(true)));
        bool plays =
            containsMaxPlayPriority(candidates) || numCardsToDiscard >= 1 && !containsMaxDiscardPriority(getCardsInHand(), sc.currentTurn);
        return plays ? noted(highestPlayPriorityCard(candidates)) : null;
    }
}
