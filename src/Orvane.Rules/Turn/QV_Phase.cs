using System.Globalization;

namespace Orvane.Rules;

/// <summary>One kind of phase. The same object serves all players and turns, and is reset after each use. The turn loop calls `canExecute`
/// (any number of times), then `initialize` for everything that happens automatically, `execute` to play the phase, and `endExecute`.
/// `endExecute` also runs when the phase was not started.</summary>
public abstract partial class QV_Phase : IModificator
{
    public string name { get; protected set; } = "";
    public string? description { get; set; }

    /// <summary>The name of the screen that opens over the map during the phase. Empty if there is none.</summary>
    public string initSceneName { get; protected set; } = "";

    public bool cancelInitScene { get; set; }
    public bool enabled { get; set; } = true;
    public bool showTutorial { get; set; }
    public bool pairTurnOnly { get; set; }
    public bool impairTurnOnly { get; set; }
    public bool showNextPhaseButton { get; set; }
    public bool hideHUD { get; set; }
    public int beginTurn { get; set; }

    /// <summary>Whether the phase shows its title and its screen also when a computer plays it.</summary>
    public bool isAIPlayable { get; protected set; }

    /// <summary>Whether the current player has a card that can be played in this phase. Updated when the phase begins.</summary>
    public bool hasPlayableCards { get; set; }

    /// <summary>Whether the phase opens its own screen for this player in the current turn.</summary>
    public bool opensScreenFor(QV_Player player) => isShownTo(player) && initSceneName != "" && !cancelInitScene;

    /// <summary>Whether this player should see the phase while another player plays it, for example because of an
    /// attack, or because the war is over.</summary>
    public virtual bool concerns(QV_Player player) => false;

    public bool isShownTo(QV_Player player) => !player.isComputer || isAIPlayable;

    public bool showTitle { get; protected set; } = true;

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

    /// <summary>Whether the phase has something to do for the current player. Must change nothing, because
    /// tooltips and planners call it too.</summary>
    public virtual bool canExecute(ScenarioController sc) => true;

    /// <summary>Called when the turn skips this phase, but not when the code only looks up which phase comes next. If a card is the reason,
    /// the player is shown this card.</summary>
    public virtual void onPassedOver(ScenarioController sc)
    {
        if (sc.players.current?.nationSide is not { } side || !isActiveForScenario(sc))
            return;
        foreach (var mod in getModificators())
            if (mod.effect == ModificatorEffectType.SkipPhase && mod.refIds?.Contains(side.id) == true)
                sc.cards.addToRecentlyActive(sc.cards.cardWithEffectId(mod.originObjectId));
    }

    /// <summary>Does what happens automatically in the phase, once. Returns false when the phase is to end at once.</summary>
    public virtual bool initialize(ScenarioController sc) => canExecute(sc);

    /// <summary>Plays the phase to its end. By default the player acts until the phase is passed.</summary>
    public virtual Task execute(ScenarioController sc) => sc.table.play(this, sc.players.current!);

    /// <summary>Applies the results of the phase. Runs also when the phase was not started.</summary>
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

    /// <summary>Clears the state of this run of the phase. With `loading` also removes everything that belongs to the last war.</summary>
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

    /// <summary>Sets the type and the name of the phase (see `identify`), and clears its own state.</summary>
    protected abstract void resetImpl(bool loading);

    /// <summary>Sets the type, the name and, unless `screen` is false, the screen, which is named after the class.</summary>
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

    // Reads a list of turn numbers. Entries that are not numbers are left out.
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

    /// <summary>Returns those effects of the card that belong to this class and are in force.</summary>
    protected static IEnumerable<T> activeEffects<T>(QV_Card card)
        where T : CardEffect => (card.EffectsToApply ?? []).OfType<T>().Where(effect => effect.active);

    public override string ToString() => $"[Phase: name={name}, type={type}]";
}
