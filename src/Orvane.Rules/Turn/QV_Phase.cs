namespace Orvane.Rules;

/// <summary>
/// One kind of phase. A single object serves every player and every turn and is reset after each use.
/// The loop asks <see cref="canExecute"/> (as often as it likes), books with <see cref="initialize"/>, plays with
/// <see cref="execute"/> and closes with <see cref="endExecute"/>, which also runs when the phase never started.
/// </summary>
public abstract partial class QV_Phase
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

    public bool showTitle { get; protected set; } = true;

    /// <summary>Ends the phase. A commander sets it while it plays, and whoever finds the phase done calls it.</summary>
    public Action? onAutoPass { get; set; }

    public GamePhaseType type { get; protected set; }
    public List<int>? inactiveTurns { get; set; }
    public bool executionSuccess { get; private set; }

    public bool isControllableMovementPhase => type is GamePhaseType.AerialDefenseMovement or GamePhaseType.AerialMovement
        or GamePhaseType.LandMovement or GamePhaseType.NavalMovement;

    protected QV_Phase()
    {
        isAIPlayable = true;
        reset(false);
    }

    /// <summary>Has the phase something to do for the current player? Only looks: tooltips and planners ask it too.</summary>
    public virtual bool canExecute(ScenarioController sc) => true;

    /// <summary>Books, once, what happens by itself. False: the phase is left at once.</summary>
    public virtual bool initialize(ScenarioController sc) => canExecute(sc);

    /// <summary>Plays the phase to its end: by default the player acts until the phase is passed.</summary>
    public virtual Task execute(ScenarioController sc) => throw new NotImplementedException();

    /// <summary>What a computer player does here with the planner of this phase. Its commander calls it.</summary>
    public virtual Task executeAI(ScenarioController sc) => Task.CompletedTask;

    /// <summary>Applies the results. Runs also for a phase that never started.</summary>
    public virtual void endExecute(ScenarioController sc) { }

    public virtual void onExecutionSuccess() => executionSuccess = true;

    public void autoPass() => onAutoPass?.Invoke();

    public bool isActive(ScenarioController sc) => isActiveForScenario(sc) && canExecute(sc);

    public bool isActiveForScenario(ScenarioController sc) => throw new NotImplementedException();

    /// <summary>With <paramref name="loading"/> nothing of the last game stays; without it only this run ends.</summary>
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
        if (loading) inactiveTurns = null;
        resetImpl(loading);
    }

    /// <summary>Each kind says who it is and clears its working state.</summary>
    protected abstract void resetImpl(bool loading);

    /// <summary>Type, name and, unless it has none, the screen named after the class.</summary>
    protected void identify(GamePhaseType kind, bool screen = true)
    {
        type = kind;
        initSceneName = screen ? "SZun_GUI" + GetType().Name[4..] : "";
    }

    public virtual Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public virtual bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public virtual void updateIdModels(ScenarioController sc) { }

    public override string ToString() => $"[Phase: name={name}, type={type}]";
}
