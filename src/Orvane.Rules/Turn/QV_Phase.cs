using System.Globalization;

namespace Orvane.Rules;

/// <summary>One kind of phase. A single object serves every player and every turn and is reset after each use.
/// The loop asks canExecute (as often as it likes), books with initialize, plays with
/// execute and closes with endExecute, which also runs when the phase never started.</summary>
public abstract partial class QV_Phase : IModificator
{
    public string name { get; protected set; } = "";
    public string? description { get; set; }

    /// <summary>The screen that opens over the map while the phase runs; empty for none.</summary>
    public string initSceneName { get; protected set; } = "";

    public bool cancelInitScene { get; set; }
    public bool enabled { get; set; } = true;
    public bool showTutorial { get; set; }
    public bool pairTurnOnly { get; set; }
    public bool impairTurnOnly { get; set; }
    public bool showNextPhaseButton { get; set; }
    public bool hideHUD { get; set; }
    public int beginTurn { get; set; }

    /// <summary>A computer player is seen playing this phase; otherwise it passes without title or screen.</summary>
    public bool isAIPlayable { get; protected set; }

    /// <summary>The current player holds a card playable in this phase. Written when the phase becomes current.</summary>
    public bool hasPlayableCards { get; set; }

    /// <summary>The phase has a screen of its own for this player, this time.</summary>
    public bool opensScreenFor(QV_Player player) => isShownTo(player) && initSceneName != "" && !cancelInitScene;

    /// <summary>Played by somebody else, it is this player's business all the same: he is attacked, or the war is over.</summary>
    public virtual bool concerns(QV_Player player) => false;

    public bool isShownTo(QV_Player player) => !player.isComputer || isAIPlayable;

    public bool showTitle { get; protected set; } = true;

    /// <summary>Ends the phase. A commander sets it while it plays, and whoever finds the phase done calls it.</summary>
    public Action? onAutoPass { get; set; }

    public GamePhaseType type { get; protected set; }
    public List<int>? inactiveTurns { get; set; }
    public bool executionSuccess { get; private set; }

    public bool isControllableMovementPhase =>
        type
            is GamePhaseType.AerialDefenseMovement
                or GamePhaseType.AerialMovement
                or GamePhaseType.LandMovement
                or GamePhaseType.NavalMovement;

    protected QV_Phase()
    {
        isAIPlayable = true;
        reset(false);
    }

    /// <summary>Has the phase something to do for the current player? Only looks: tooltips and planners ask it too.</summary>
    public virtual bool canExecute(ScenarioController sc) => true;

    /// <summary>The turn goes on without this phase: the player sees which card
    /// has taken it from him. Searching for the next phase only looks.</summary>
    public virtual void onPassedOver(ScenarioController sc)
    {
        if (sc.players.current?.nationSide is not { } side || !isActiveForScenario(sc))
            return;
        foreach (var mod in getModificators())
            if (mod.effect == ModificatorEffectType.SkipPhase && mod.refIds?.Contains(side.id) == true)
                sc.cards.addToRecentlyActive(sc.cards.cardWithEffectId(mod.originObjectId));
    }

    /// <summary>Books, once, what happens by itself. False: the phase is left at once.</summary>
    public virtual bool initialize(ScenarioController sc) => canExecute(sc);

    /// <summary>Plays the phase to its end: by default the player acts until the phase is passed.</summary>
    public virtual Task execute(ScenarioController sc) => sc.table.play(this, sc.players.current!);

    /// <summary>Applies the results. Runs also for a phase that never started.</summary>
    public virtual void endExecute(ScenarioController sc) { }

    public virtual void onExecutionSuccess() => executionSuccess = true;

    public bool isActive(ScenarioController sc) => isActiveForScenario(sc) && canExecute(sc);

    public bool isActiveForScenario(ScenarioController sc)
    {
        int turn = sc.currentTurn;
        bool even = turn % 2 == 0;
        return turn >= beginTurn
            && enabled
            && !(pairTurnOnly && !even)
            && !(impairTurnOnly && even)
            && inactiveTurns?.Contains(turn) != true;
    }

    /// <summary>With loading nothing of the last game stays; without it only this run ends.</summary>
    public void reset(bool loading)
    {
        name = "";
        enabled = true;
        pairTurnOnly = impairTurnOnly = false;
        hideHUD = false;
        showTitle = true;
        type = GamePhaseType.None;
        initSceneName = "";
        beginTurn = 0;
        executionSuccess = false;
        onAutoPass = null;
        modificators?.clear(force: loading);
        if (loading)
        {
            modificators = null;
            inactiveTurns = null;
            description = null;
            showTutorial = false;
            hasPlayableCards = false;
        }
        resetImpl(loading);
    }

    /// <summary>Each kind says who it is and clears its working state.</summary>
    protected abstract void resetImpl(bool loading);

    /// <summary>Type, name and, unless it has none, the screen named after the class.</summary>
    protected void identify(GamePhaseType kind, bool screen = true)
    {
        type = kind;
        name = SharedData.phaseNames[kind];
        initSceneName = screen ? SharedData.guiPhaseScenePrefix + GetType().Name["ZUN_".Length..] : "";
    }

    public virtual Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = new()
        {
            ["description"] = description,
            ["enabled"] = enabled,
            ["beginTurn"] = beginTurn,
            ["type"] = type.ToString(),
            ["showTutorial"] = showTutorial,
            ["inactiveTurns"] = inactiveTurns?.Select(turn => (object?)turn).ToList(),
        };
        if (modificators != null)
            record["modificators"] = modificators.toDictionary();
        return record;
    }

    public virtual bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        description = ParserUtil.getFromDict(dictionary, "description", description);
        enabled = ParserUtil.getBooleanFromDict(dictionary, "enabled", enabled);
        showTutorial = ParserUtil.getBooleanFromDict(dictionary, "showTutorial", showTutorial);
        beginTurn = ParserUtil.getInt32FromDict(dictionary, "beginTurn", beginTurn);
        if (ParserUtil.has(dictionary, "type"))
            type = ParserUtil.getEnumFromDict(dictionary, "type", GamePhaseType.None);
        if (ParserUtil.find(dictionary, "inactiveTurns", out var turns))
            inactiveTurns = readTurns(turns);
        if (ParserUtil.find(dictionary, "modificators", out var list))
        {
            modificators = new ModificatorList();
            modificators.fromDictionary(list as Dictionary<string, object?>);
        }
        return true;
    }

    // What is no number is left out.
    static List<int>? readTurns(object? value) =>
        value == null
            ? null
            :
            [
                .. from entry in value as List<object?> ?? []
                let turn = ParserUtil.toInt(Convert.ToString(entry, CultureInfo.InvariantCulture), int.MinValue)
                where turn != int.MinValue
                select turn,
            ];

    public virtual void updateIdModels(ScenarioController sc) { }

    /// <summary>The effects of one kind that a card has in force.</summary>
    protected static IEnumerable<T> activeEffects<T>(QV_Card card)
        where T : CardEffect => (card.EffectsToApply ?? []).OfType<T>().Where(effect => effect.active);

    public override string ToString() => $"[Phase: name={name}, type={type}]";
}
