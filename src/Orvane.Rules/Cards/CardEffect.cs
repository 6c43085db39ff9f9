namespace Orvane.Rules;

/// <summary>One effect of a card: what it aims at, how long it lasts, and what it does to the game. A kind overrides the
/// operations ending in Impl; the public operation of the same name does the common checks and the bookkeeping.
///
/// What a kind has to keep to, so that nothing of it stays behind:
/// <list type="bullet">
/// <item>Every modifier it places carries id as its origin. The objects that carry them go into
/// modifiedModels, a list of that very type; then the end of the effect takes them off by itself, and a
/// save can name them. Modifiers put anywhere else are taken off in cancelImpl.</item>
/// <item>Lists of targets are built as List&lt;QV_Unit&gt;, List&lt;QV_Region&gt; and so on, never as
/// List&lt;object&gt;: who reads them goes by the element type. A list handed over by another effect is copied
/// before it is changed.</item>
/// <item>canBeAppliedImpl is asked a hundred times by tooltips and planners: it may only set
/// possibleTargets, and draws no random number.</item>
/// <item>applyImpl changes the model at once and returns what there is to see. Losses outside battle,
/// teleports, draws, discards and emptied structures are returned as records only: the card play carries them out in
/// list order.</item>
/// <item>After loading, modifiedModels is filled again before updateIdModelsImpl runs. What
/// else cancelImpl needs is the kind's own to save.</item>
/// </list></summary>
public abstract partial class CardEffect : QV_CoreModel
{
    /// <summary>Still CE_None while the kind reads its own parameters.</summary>
    public CardEffectType type { get; set; }

    /// <summary>Turns between the play of the card and this effect.</summary>
    public int delay { get; set; }

    /// <summary>An activation die comes first; the effect is applied only when it lies in minDice..maxDice.</summary>
    public bool onDiceRoll { get; set; }
    public QV_NationSide? rollingSide { get; set; }
    public int minDice { get; set; }
    public int maxDice { get; set; }

    /// <summary>The last activation die, -1 when none was thrown.</summary>
    public int diceResult { get; private set; } = -1;

    public CardEffectTargetType targetType { get; set; }
    public CardEffectTargetChoice? targetChoice { get; set; }
    public CardEffectDuration? duration { get; set; }
    public CardEffectValueChange? valueChange { get; set; }

    /// <summary>While above 0 the effect stays active, whatever its duration says.</summary>
    public int activationTestLock { get; private set; }

    public UnitSelection? unitSelection { get; set; }
    public StackSelection? stackSelection { get; set; }

    /// <summary>Its presence forbids the effect outside a battle.</summary>
    public EngagedUnitSelection? engagedUnitsSelection { get; set; }
    public StructureSelection? structureSelection { get; set; }
    public MapZone? regionSelection { get; set; }

    public QV_Card? card { get; set; }

    public bool onTargetRoll { get; set; }
    public int targetRollMin { get; set; }
    public int targetRollMax { get; set; }

    /// <summary>Target types of the card's previous effect whose targets this kind can take over.</summary>
    public List<CardEffectTargetType> possibleTargetTypes { get; protected set; } = [CardEffectTargetType.None];

    /// <summary>Candidates found by canBeAppliedImpl, less what fog of war hides.</summary>
    public IList? possibleTargets { get; set; }

    /// <summary>The targets chosen in the end. The card's next effect may take them over.</summary>
    public IList? targets { get; set; }

    /// <summary>The objects that carry this effect's modifiers. Saved by their ids.</summary>
    public IList? modifiedModels { get; set; }

    public List<UserSelectionRequest> selectionRequests { get; } = [];

    public GamePhaseType delayedApplicationPhase { get; protected set; } = GamePhaseType.BeginTurn;
    public bool applied { get; private set; }
    public bool active { get; private set; }

    /// <summary>Acts once, when applied.</summary>
    public bool instantaneous { get; protected set; }

    /// <summary>Without a valid duration the effect lasts until this phase.</summary>
    public GamePhaseType activeUntilPhase { get; protected set; } = GamePhaseType.None;
    public bool canBeAppliedInBattle { get; protected set; }
    public bool canBeAppliedInSiege { get; protected set; }

    /// <summary>Fog of war hides every candidate, so nobody can choose by hand.</summary>
    public bool forceRandomTargetChoice { get; private set; }

    public override string ToString() => $"Card = {card?.name}, Type = {type}";

    /// <summary>False rejects the record and the card drops the effect. From a save only what the kind wrote in
    /// toDictionaryImpl is there, besides "modifiedModels".</summary>
    protected virtual bool fromDictionaryImpl(Dictionary<string, object?> paramsDict, bool fromSave)
    {
        if (!fromSave)
            define(paramsDict);
        return true;
    }

    /// <summary>Reads what the cards file says of this kind. A save repeats none of it.</summary>
    protected virtual void define(Dictionary<string, object?> record) { }

    protected virtual void toDictionaryImpl(Dictionary<string, object?> paramsDict) { }

    /// <summary>Replaces placeholders by the registered objects, those of modifiedModels too.</summary>
    protected virtual void updateIdModelsImpl(ScenarioController sc) { }

    /// <summary>A kind that does not override this never applies.</summary>
    protected virtual bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) => false;

    protected virtual bool staysActiveImpl(ScenarioController sc) => true;

    /// <summary>Fixes the targets, or returns the requests that decide them: chooseTargets does what most kinds
    /// need. None at all skips the effect; an empty list goes straight to applyImpl.</summary>
    protected virtual List<UserSelectionRequest>? initImpl(IList? previousTargets) => [];

    /// <summary>Every request is answered: takes the chosen items as targets.</summary>
    protected virtual bool onSelectionsCompleteImpl()
    {
        if (targetRequest != null)
            targets = targetRequest.getSelection();
        return true;
    }

    protected virtual List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) => null;

    /// <summary>Undoes what the removal of modifiers by their origin does not undo. Runs before that removal.</summary>
    protected virtual List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc) => null;
}
