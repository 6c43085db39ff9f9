namespace Orvane.Rules;

/// <summary>One effect of a card: its targets, its duration, and what it changes. Each kind of effect is a class that overrides the methods
/// ending in Impl. The public method of the same name does the checks and the bookkeeping that all kinds share.
///
/// Each kind must keep these rules, so that nothing of it remains when it ends:
/// <list type="bullet">
/// <item>Every modifier has the id of the effect as its origin. The objects that carry these modifiers are stored in modifiedModels, in a
/// list of exactly their type. Their modifiers are then removed when the effect ends, and saves can refer to them. Modifiers anywhere else
/// must be removed in cancelImpl.</item>
/// <item>Create lists of targets as List&lt;QV_Unit&gt;, List&lt;QV_Region&gt; and so on, never as List&lt;object&gt;, because other code
/// tells them apart by their type. Copy a list that another effect has handed over before you change it.</item>
/// <item>canBeAppliedImpl may only set possibleTargets, and must not draw random numbers, because tooltips and planners call it very
/// often.</item>
/// <item>applyImpl changes the model at once and returns what to show. Losses outside battles, teleports, draws, discards and the removal
/// of structures are only returned as records. The card play carries them out, in the order of the list.</item>
/// <item>After loading, modifiedModels is restored before updateIdModelsImpl runs. Each kind must save everything else that its cancelImpl
/// needs.</item>
/// </list></summary>
public abstract partial class CardEffect : QV_CoreModel
{
    /// <summary>The kind of the effect. CE_None until the record of the effect has been read.</summary>
    public CardEffectType type { get; set; }

    /// <summary>The number of turns between playing the card and this effect.</summary>
    public int delay { get; set; }

    /// <summary>Whether a die is rolled first. The effect is then applied only if the die shows `minDice` to `maxDice`.</summary>
    public bool onDiceRoll { get; set; }
    public QV_NationSide? rollingSide { get; set; }
    public int minDice { get; set; }
    public int maxDice { get; set; }

    /// <summary>The result of the last activation die, or -1 if none was rolled.</summary>
    public int diceResult { get; private set; } = -1;

    public CardEffectTargetType targetType { get; set; }
    public CardEffectTargetChoice? targetChoice { get; set; }
    public CardEffectDuration? duration { get; set; }
    public CardEffectValueChange? valueChange { get; set; }

    /// <summary>While this is above 0 the effect stays active, whatever its duration says.</summary>
    public int activationTestLock { get; private set; }

    public UnitSelection? unitSelection { get; set; }
    public StackSelection? stackSelection { get; set; }

    /// <summary>Selects targets among the units in the current battle. If this is set, the effect can only be applied in a
    /// battle.</summary>
    public EngagedUnitSelection? engagedUnitsSelection { get; set; }
    public StructureSelection? structureSelection { get; set; }
    public MapZone? regionSelection { get; set; }

    public QV_Card? card { get; set; }

    public bool onTargetRoll { get; set; }
    public int targetRollMin { get; set; }
    public int targetRollMax { get; set; }

    /// <summary>The types of targets that an effect of this kind can take over from the card's previous effect.</summary>
    public List<CardEffectTargetType> possibleTargetTypes { get; protected set; } = [CardEffectTargetType.None];

    /// <summary>The possible targets that canBeAppliedImpl has found, without those hidden by the fog of war.</summary>
    public IList? possibleTargets { get; set; }

    /// <summary>The chosen targets. The card's next effect may take them over.</summary>
    public IList? targets { get; set; }

    /// <summary>The objects that have modifiers from this effect. A save contains their ids.</summary>
    public IList? modifiedModels { get; set; }

    public List<UserSelectionRequest> selectionRequests { get; } = [];

    public GamePhaseType delayedApplicationPhase { get; protected set; } = GamePhaseType.BeginTurn;
    public bool applied { get; private set; }
    public bool active { get; private set; }

    /// <summary>Whether the effect acts only once, when it is applied.</summary>
    public bool instantaneous { get; protected set; }

    /// <summary>The phase until which the effect lasts if it has no valid duration.</summary>
    public GamePhaseType activeUntilPhase { get; protected set; } = GamePhaseType.None;
    public bool canBeAppliedInBattle { get; protected set; }
    public bool canBeAppliedInSiege { get; protected set; }

    /// <summary>Whether targets are chosen at random because the fog of war hides all candidates.</summary>
    public bool forceRandomTargetChoice { get; private set; }

    public override string ToString() => $"Card = {card?.name}, Type = {type}";

    /// <summary>Reads the parameters that belong to this kind of effect. Returns false if they are unusable, and the card then drops the
    /// effect. A record from a save contains only what toDictionaryImpl has written, besides "modifiedModels" and "duration".</summary>
    protected virtual bool fromDictionaryImpl(Dictionary<string, object?> paramsDict, bool fromSave)
    {
        if (!fromSave)
            define(paramsDict);
        return true;
    }

    /// <summary>Reads the parameters that belong to this kind of effect from the scenario's file of cards. Not called for saves, which do
    /// not repeat them.</summary>
    protected virtual void define(Dictionary<string, object?> record) { }

    protected virtual void toDictionaryImpl(Dictionary<string, object?> paramsDict) { }

    /// <summary>Replaces the placeholders of the effect by the registered objects. Those in `modifiedModels` have already been
    /// replaced.</summary>
    protected virtual void updateIdModelsImpl(ScenarioController sc) { }

    /// <summary>Whether the effect can be applied now. A kind that does not override this is never applied.</summary>
    protected virtual bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) => false;

    protected virtual bool staysActiveImpl(ScenarioController sc) => true;

    /// <summary>Sets the targets, or returns the requests by which players choose them. Most kinds of effects call chooseTargets for this.
    /// If null is returned, the effect is skipped. If the list is empty, no player is asked, and applyImpl is called at once.</summary>
    protected virtual List<UserSelectionRequest>? initImpl(IList? previousTargets) => [];

    /// <summary>Called when all requests have been answered. Takes the chosen items as targets.</summary>
    protected virtual bool onSelectionsCompleteImpl()
    {
        if (targetRequest != null)
            targets = targetRequest.getSelection();
        return true;
    }

    protected virtual List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) => null;

    /// <summary>Undoes everything that is not undone by removing the effect's modifiers. Runs before they are removed.</summary>
    protected virtual List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc) => null;
}
