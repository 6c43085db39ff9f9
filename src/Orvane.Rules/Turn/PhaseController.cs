namespace Orvane.Rules;

/// <summary>Owns one object of every phase kind and the fixed order in which a turn visits them.</summary>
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

    // The return of the aircraft stands twice: before the turn's business and after the fighting.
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

    /// <summary>Names the next phase instead of the next step of the order, once.</summary>
    public GamePhaseType overrideNextPhase { get; set; }

    /// <summary>The card play offered before the current phase is over.</summary>
    public bool prePhaseCardsPlayed { get; set; }

    /// <summary>The cards in play have heard of the current phase: whoever goes
    /// on with a war in the middle of it tells them no second time.</summary>
    public bool isEntered { get; set; }

    /// <summary>In the card play before the current phase somebody has played: he discards when it is over.</summary>
    public bool hasPlayedCards { get; set; }

    /// <summary>Cards were dealt in the current phase, and what can be played of them is still to be played.</summary>
    public bool hasNewCards { get; set; }

    /// <summary>That is done, and only the discarding is left: who leaves the war now is not asked to play a second time.</summary>
    public bool hasPlayedNewCards { get; set; }

    /// <summary>A phase begins, or the last one of a game is forgotten.</summary>
    public void forgetCardPlay() => prePhaseCardsPlayed = isEntered = hasPlayedCards = hasNewCards = hasPlayedNewCards = false;

    public GamePhaseType currentPhaseType
    {
        get => pCurrentPhaseType == GamePhaseType.None ? pPhaseOrder[pCurrentOrderIndex] : pCurrentPhaseType;
        set => pCurrentPhaseType = value;
    }

    public QV_Phase current => getPhase(currentPhaseType)!;

    /// <summary>A battle or a siege is being fought, or is decided and not yet applied. A game saved now would fight it again, with
    /// what is left of the armies.</summary>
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

    /// <summary>The phase object of a class: phases.the&lt;ZUN_PhaseIncome&gt;().</summary>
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

    /// <summary>Back before the first step; nothing of the last game stays in any phase.</summary>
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

    /// <summary>Moves to the next phase: the one that was named, else the next step with something to do.</summary>
    public void nextPhase(ScenarioController sc)
    {
        if (contains(overrideNextPhase))
        {
            // The order keeps its place and resumes after the named phase.
            (currentPhaseType, overrideNextPhase) = (overrideNextPhase, GamePhaseType.None);
            return;
        }

        int next = nextOrderIndex(sc, sc.players.current);
        while ((pCurrentOrderIndex = (pCurrentOrderIndex + 1) % count) != next)
            this[pCurrentOrderIndex]!.onPassedOver(sc);
        currentPhaseType = pPhaseOrder[pCurrentOrderIndex];
    }

    /// <summary>The phase that would come next. Changes nothing.</summary>
    public QV_Phase? getNextPhase(ScenarioController sc)
    {
        if (getPhase(overrideNextPhase) is { } named)
            return named;
        return sc.players.current is { } player ? this[nextOrderIndex(sc, player)] : null;
    }

    // The search always ends: a turn cannot do without its begin and its end.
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

    /// <summary>Without these two a player would play for ever. No card, record or setting takes them away.</summary>
    public static bool isIndispensable(GamePhaseType type) => type is GamePhaseType.BeginTurn or GamePhaseType.EndTurn;
}
