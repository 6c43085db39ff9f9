namespace Orvane.Rules;

/// <summary>An event card of a side: its definition from the scenario, and its current state.</summary>
public sealed partial class QV_Card : QV_CoreModel
{
    public QV_Card() { }

    public QV_Card(Guid id)
        : base(id) { }

    public QV_NationSide? side { get; set; }
    public string description { get; set; } = "";
    public string conditionDescription { get; set; } = "";
    public string mainEffectDescription { get; set; } = "";
    public string alternativeEffectDescription { get; set; } = "";
    public string stamp { get; set; } = "";
    public bool redTitle { get; set; }
    public bool tutorial { get; set; }
    public CardMainUsage mainUsage { get; set; }
    public CardDiscardMode discardMode { get; set; }
    public CardDeckPosition entersDeckAt { get; set; }

    /// <summary>The position in the deck at the start, with 1 for the top. 0 means a random position.</summary>
    public int initialDeckPosition { get; set; }

    /// <summary>The position in the hand when the game was saved. 0 for the first card and for cards dealt by the scenario.</summary>
    public int initialHandPosition { get; private set; }
    public List<GamePhaseType>? playablePhases { get; set; }
    public List<CardCondition>? conditions { get; set; }
    public CardConditionsOperator conditionsOp { get; set; }
    public List<CardEffect>? mainEffects { get; set; }
    public List<CardEffect>? altEffects { get; set; }

    public bool forceDrawOnTurn { get; set; }
    public int forcedDrawTurn { get; set; }
    public bool neverDrawRule { get; set; }

    /// <summary>Whether the card must be played before any other, once it is in the hand and can be played.</summary>
    public bool playedUponDrawRule { get; set; }
    public bool revealedDrawRule { get; set; }
    public bool cannotBeBought { get; set; }
    public bool autoCancellable { get; set; }
    public bool inDeckDuringTurnRange { get; set; }
    public int firstTurn { get; set; } = 1;
    public int lastTurn { get; set; } = 999;
    public bool inDeckIfTIInRange { get; set; }
    public int minTI { get; set; } = -999;
    public int maxTI { get; set; } = 999;
    public bool drawIfOtherCards { get; set; }
    public List<QV_Card>? neededCards { get; set; }
    public ConditionOptionsOperator neededCardsOp { get; set; }
    public int minCardsNeeded { get; set; }
    public int maxCardsNeeded { get; set; } = 999;

    public int aiPriority { get; set; }
    public int aiLatestPlayTurn { get; set; }
    public CardAIDiscardMode aiDiscardMode { get; set; }

    public bool inHand { get; set; }
    public bool canBeDrawn { get; set; }
    public bool isRemovedFromGame { get; set; }

    /// <summary>Whether the card has been cancelled. It can then no longer be played, and does not stay active.</summary>
    public bool hasNoEffect { get; set; }
    public GamePhaseType phaseLastPlayed { get; set; }
    public bool isActive { get; set; }
    public bool justPlayed { get; set; }
    public bool isPlayable { get; private set; }
    public List<int>? playOrders { get; private set; }
    public List<int>? playTurns { get; private set; }
    public List<QV_Player>? playTurnsCurrentPlayer { get; private set; }
    public int currentEffectIndex { get; private set; }

    // The card's own list of main or alternative effects, never a copy, because saving compares the references to find out which of the two
    // lists it is.
    List<CardEffect>? effectsToApply;
    public CardEffectTargetType previousTargetType { get; private set; }

    public int playCounter => playOrders?.Count ?? 0;
    public int lastPlayTurn => playTurns is { Count: > 0 } ? playTurns[^1] : -1;
    public int lastPlayOrder => playOrders is { Count: > 0 } ? playOrders[^1] : -1;
    public QV_Player? lastPlayCurrentPlayer => playTurnsCurrentPlayer is { Count: > 0 } ? playTurnsCurrentPlayer[^1] : null;

    public int turnsSincePlayed(int currentTurn) => isActive && lastPlayTurn != -1 ? currentTurn - lastPlayTurn : -1;

    public bool wasPlayed(int turn, QV_Player currentPlayer)
    {
        for (int i = 0; i < playTurns?.Count && i < playTurnsCurrentPlayer?.Count; i++)
            if (playTurns[i] == turn && playTurnsCurrentPlayer[i].Equals(currentPlayer))
                return true;
        return false;
    }

    public bool inDeck => !isRemovedFromGame && !isActive && !inHand;
    public bool canBePurchased => canBeDrawn && !cannotBeBought;
    public List<CardEffect>? EffectsToApply => effectsToApply == null ? null : [.. effectsToApply];
}
