namespace Orvane.Rules;

/// <summary>Owns one object for each kind of phase, and the fixed order of the phases in a turn.</summary>
public partial class PhaseController : CoreController
{
    readonly QV_Phase[] pPhases =
    [
        new ZUN_PhaseAIComputation(),
        new ZUN_PhaseAerialBackMovement(),
        new ZUN_PhaseAerialBattleDetails(),
        new ZUN_PhaseAerialBombing(),
        new ZUN_PhaseAerialDefenseMovement(),
        new ZUN_PhaseAerialMovement(),
        new ZUN_PhaseBattle(),
        new ZUN_PhaseBeginTurn(),
        new ZUN_PhaseBreakthrough(),
        new ZUN_PhaseDrawCard(),
        new ZUN_PhaseEndTurn(),
        new ZUN_PhaseGroundBattleDetails(),
        new ZUN_PhaseIncome(),
        new ZUN_PhaseLandMovement(),
        new ZUN_PhaseMaintenance(),
        new ZUN_PhaseNavalBattleDetails(),
        new ZUN_PhaseNavalMovement(),
        new ZUN_PhaseSummary(),
        new ZUN_PhasePreAerialBattle(),
        new ZUN_PhasePreGroundBattle(),
        new ZUN_PhasePreNavalBattle(),
        new ZUN_PhasePreSiege(),
        new ZUN_PhasePurchase(),
        new ZUN_PhasePurchaseCards(),
        new ZUN_PhaseReinforcement(),
        new ZUN_PhaseReplacement(),
        new ZUN_PhaseSiege(),
        new ZUN_PhaseSiegeDetails(),
        new ZUN_PhaseSupply(),
        new ZUN_PhaseUnitDelivery(),
    ];

    // Aircraft return to their bases twice: at the beginning of the turn, and after the battles.
    readonly List<GamePhaseType> pPhaseOrder =
    [
        GamePhaseType.BeginTurn,
        GamePhaseType.DrawCard,
        GamePhaseType.AerialBackMovement,
        GamePhaseType.Reinforcements,
        GamePhaseType.Income,
        GamePhaseType.Maintenance,
        GamePhaseType.Purchase,
        GamePhaseType.PurchaseCards,
        GamePhaseType.Supply,
        GamePhaseType.AIComputation,
        GamePhaseType.NavalMovement,
        GamePhaseType.AerialMovement,
        GamePhaseType.PreNavalBattle,
        GamePhaseType.LandMovement,
        GamePhaseType.PreGroundBattle,
        GamePhaseType.PreSiege,
        GamePhaseType.AerialBombing,
        GamePhaseType.AerialBackMovement,
        GamePhaseType.AerialDefenseMovement,
        GamePhaseType.UnitDelivery,
        GamePhaseType.Replacement,
        GamePhaseType.EndTurn,
    ];

    GamePhaseType pCurrentPhaseType;

    public int pCurrentOrderIndex { get; set; }

    /// <summary>The phase that comes next, whatever the fixed order says. Used only once.</summary>
    public GamePhaseType overrideNextPhase { get; set; }

    /// <summary>Whether the player has finished playing cards before the current phase.</summary>
    public bool prePhaseCardsPlayed { get; set; }

    /// <summary>Whether the cards in play have already been updated for the current phase. Saved, so that they are not updated again if the
    /// war is loaded in the middle of the phase.</summary>
    public bool isEntered { get; set; }

    /// <summary>Whether the player has played a card before the current phase. If so, the player must discard
    /// down to the hand limit afterwards.</summary>
    public bool hasPlayedCards { get; set; }

    /// <summary>Whether cards were drawn in the current phase, and the player has not finished
    /// playing and discarding after the draw.</summary>
    public bool hasNewCards { get; set; }

    /// <summary>Whether the player has finished playing cards after the draw, so that only discarding is left. Saved, so that a player who
    /// leaves the war now is not asked to play again.</summary>
    public bool hasPlayedNewCards { get; set; }

    /// <summary>Resets the state of playing cards, for a new phase or another war.</summary>
    public void forgetCardPlay() => prePhaseCardsPlayed = isEntered = hasPlayedCards = hasNewCards = hasPlayedNewCards = false;

    public GamePhaseType currentPhaseType
    {
        get => pCurrentPhaseType == GamePhaseType.None ? pPhaseOrder[pCurrentOrderIndex] : pCurrentPhaseType;
        set => pCurrentPhaseType = value;
    }

    public QV_Phase current => getPhase(currentPhaseType)!;

    /// <summary>Whether a battle or a siege is being fought, or its result has not been applied yet. If the war were saved now, the battle
    /// or siege would be fought again after loading, with armies that it has already weakened.</summary>
    public bool isInFight => current is ZUN_PhaseBattle or ZUN_PhaseSiege && current.executionSuccess;

    public bool currentIsMovePhase => current.isControllableMovementPhase;

    public DomainType currentMoveDomain =>
        currentPhaseType switch
        {
            GamePhaseType.AerialDefenseMovement or GamePhaseType.AerialMovement => DomainType.Air,
            GamePhaseType.LandMovement => DomainType.Land,
            GamePhaseType.NavalMovement => DomainType.Sea,
            _ => DomainType.None,
        };

    public int count => pPhaseOrder.Count;
    public List<QV_Phase> phases => [.. pPhases];

    public QV_Phase? this[int position] => position >= 0 && position < count ? getPhase(pPhaseOrder[position]) : null;
    public QV_Phase? this[GamePhaseType type] => getPhase(type);

    public QV_Phase? getPhase(GamePhaseType type) => Array.Find(pPhases, phase => phase.type == type);

    /// <summary>Returns the phase of this class, for example phases.the&lt;ZUN_PhaseIncome&gt;().</summary>
    public T the<T>()
        where T : QV_Phase => pPhases.OfType<T>().First();

    public bool contains(GamePhaseType type) => getPhase(type) != null;

    public void setPhase(GamePhaseType type)
    {
        if (contains(type))
            currentPhaseType = type;
    }

    public int orderIndexOf(GamePhaseType type) => pPhaseOrder.IndexOf(type);

    public bool currentIsAfter(GamePhaseType type) => orderIndexOf(type) < pCurrentOrderIndex;

    public bool phaseIsAfter(GamePhaseType a, GamePhaseType b) => orderIndexOf(b) < orderIndexOf(a);

    public void overrideToSummaryPhase() => overrideNextPhase = GamePhaseType.Summary;

    /// <summary>Returns to the first phase, and removes everything from the phases that belongs to the last war.</summary>
    public void reset()
    {
        pCurrentOrderIndex = 0;
        pCurrentPhaseType = overrideNextPhase = GamePhaseType.None;
        forgetCardPlay();
        foreach (var phase in pPhases)
            phase.reset(true);
    }

    public bool phaseIsSpkipped(QV_Phase? phase, QV_NationSide? currentSide) =>
        phase != null
        && currentSide != null
        && phase
            .getModificators()
            .Any(mod => mod.effect == ModificatorEffectType.SkipPhase && mod.refIds?.Contains(currentSide.id) == true);

    /// <summary>Moves to the phase in `overrideNextPhase`, or else to the next one in the order that has something to do.</summary>
    public void nextPhase(ScenarioController sc)
    {
        if (contains(overrideNextPhase))
        {
            // This phase is played in addition to the fixed order. `pCurrentOrderIndex` does not change, so the order continues afterwards.
            (currentPhaseType, overrideNextPhase) = (overrideNextPhase, GamePhaseType.None);
            return;
        }

        int next = nextOrderIndex(sc, sc.players.current);
        while ((pCurrentOrderIndex = (pCurrentOrderIndex + 1) % count) != next)
            this[pCurrentOrderIndex]!.onPassedOver(sc);
        currentPhaseType = pPhaseOrder[pCurrentOrderIndex];
    }

    /// <summary>Returns the phase that `nextPhase` would choose. Changes nothing.</summary>
    public QV_Phase? getNextPhase(ScenarioController sc)
    {
        if (getPhase(overrideNextPhase) is { } named)
            return named;
        return sc.players.current is { } player ? this[nextOrderIndex(sc, player)] : null;
    }

    // The loop always ends, because the first and the last phase of a turn can always run.
    int nextOrderIndex(ScenarioController sc, QV_Player? player)
    {
        int index = pCurrentOrderIndex;
        do index = (index + 1) % count;
        while (!canRun(sc, this[index]!, player));
        return index;
    }

    bool canRun(ScenarioController sc, QV_Phase phase, QV_Player? player) =>
        isIndispensable(phase.type)
        || (
            !phaseIsSpkipped(phase, player?.nationSide)
            && phase.isActiveForScenario(sc)
            && (sc.cards.hasCardFor(player, sc, phase.type) || phase.canExecute(sc))
        );

    /// <summary>Whether the phase always runs, whatever cards, saves or settings say. This is true only for the first and the last phase of
    /// a turn, because the turn would otherwise never end.</summary>
    public static bool isIndispensable(GamePhaseType type) => type is GamePhaseType.BeginTurn or GamePhaseType.EndTurn;
}
