namespace Orvane.App;

/// <summary>Finds the scripted messages that are due: when a phase begins, when its screen opens, at a step of a battle, or after an action
/// of the player. Each is shown once.</summary>
sealed partial class PhaseMessageManager : IWarListener
{
    readonly GameScene scene;
    QV_Phase? currentPhase;
    bool hasBegun;

    public PhaseMessageManager(GameScene scene)
    {
        this.scene = scene;
        scene.userActions.onUserActionEvent += displayMessagesOnUserAction;
        scene.map.onMoveStartedEvent += () => lastMove = null;
        scene.map.onMoveEndedEvent += reportMove;
    }

    ScenarioController sc => scene.sc;

    public void setPhase(QV_Phase? phase) => currentPhase = phase;

    public void reset()
    {
        scene.userActions.onUserActionEvent -= displayMessagesOnUserAction;
        currentPhase = null;
    }

    /// <summary>The phase to which the messages belong. During a battle it is the list from which the battle was chosen. For these lists
    /// themselves it is null, because they show no messages.</summary>
    public static QV_Phase? sourceOf(QV_Phase phase, ScenarioController sc) =>
        phase switch
        {
            ZUN_PhasePreNavalBattle or ZUN_PhasePreGroundBattle => null,
            ZUN_PhaseBattle { battleCtlr: var battle } => battle?.domain switch
            {
                null => null,
                DomainType.Land => sc.phases[GamePhaseType.PreGroundBattle],
                DomainType.Sea => sc.phases[GamePhaseType.PreNavalBattle],
                _ => phase,
            },
            _ => phase,
        };

    /// <summary>Shows the messages for the start of a phase. Ends when the last one has been read.</summary>
    public Task displayMessagesOnStart() =>
        sc.phases.currentPhaseType == GamePhaseType.Battle
            ? Task.CompletedTask
            : displayMessages(getMessageEffectsForEvent(UserActionEventType.None, true));

    public Task displayMessagesOnBattlePhaseStart(BattlePhaseType battlePhase, DomainType battleDomain) =>
        displayMessages(
            getMessageEffectsForEvent(UserActionEventType.None, true)
                .FindAll(effect => effect.battleDomain == battleDomain && effect.battlePhase == battlePhase)
        );

    void displayMessagesOnUserAction(UserActionEventType type, object?[] args)
    {
        // A card may be played before the phase has been prepared, so messages that need a prepared phase are left out.
        var due =
            type == UserActionEventType.None
                ? []
                : getMessageEffectsForEvent(type, phaseInitialized: type != UserActionEventType.CardPlayed);
        var called = due.FindAll(effect =>
            type switch
            {
                UserActionEventType.UnitMoved => args is [QV_UnitStack stack, QV_Region region]
                    && effect.triggerUnits?.containsAtLeastOne(stack) == true
                    && (effect.triggerUnitsArrivalRegion ?? region) == region,
                UserActionEventType.UnitPurchased => args is [QV_Unit unit] && effect.triggerUnits?.contains(unit) == true,
                UserActionEventType.CardPlayed => args is [QV_Card card] && effect.triggerCards?.contains(card) == true,
                _ => true,
            }
        );
        displayMessages(withoutOtherEndings(called, due)).unawaited();
    }

    /// <summary>A card can have two messages with the same title: one for the move that it asks for, and one for any other move. Only one
    /// of them is shown, and the other one is removed.</summary>
    List<DisplayMessageEffect> withoutOtherEndings(List<DisplayMessageEffect> called, List<DisplayMessageEffect> due)
    {
        List<DisplayMessageEffect> untrue =
        [
            .. due.Where(other =>
                called.Exists(one =>
                    one.card == other.card
                    && one.title == other.title
                    && (one.triggerUnitsArrivalRegion == null) != (other.triggerUnitsArrivalRegion == null)
                    && (one.triggerUnitsArrivalRegion != null || !called.Contains(other))
                )
            ),
        ];
        currentPhase?.removeModificatorsFromEffects(untrue, true);
        return [.. called.Except(untrue)];
    }

    List<DisplayMessageEffect> getMessageEffectsForEvent(UserActionEventType triggerType, bool phaseInitialized)
    {
        if (currentPhase is not { } phase)
            return [];
        return
        [
            .. from mark in phase.getModificators()
            where mark.effect == ModificatorEffectType.PhaseDisplayMessage && !mark.valueAsBool()
            let effect = sc.cards.cardEffectWithId(mark.originObjectId) as DisplayMessageEffect
            where
                effect != null
                && effect.triggerType == triggerType
                // A message that names no phase belongs to the phase in which its card was played.
                && (effect.showPhase == GamePhaseType.None || effect.showPhase == phase.type)
                && (phaseInitialized || !effect.requiresPhaseInitialized)
                && (!effect.requiresPhaseScene || isPhaseSceneLoaded)
                && canBeFollowed(effect)
            select effect,
        ];
    }

    /// <summary>Whether the player can follow the message now. The lesson about buying
    /// replacements waits for another turn if no unit needs one.</summary>
    bool canBeFollowed(DisplayMessageEffect effect) =>
        effect.highlightType != UIHighlightableElement.ReplacementBuyButton || currentPhase is not ZUN_PhasePurchase { maxRepairsCount: 0 };

    bool isPhaseSceneLoaded => scene.openScreens.Any(screen => screen.isPhaseScene);

    Task displayMessages(List<DisplayMessageEffect> effects)
    {
        if (effects.Count == 0 || currentPhase is not { } phase)
            return Task.CompletedTask;
        phase.markAsShown(effects);
        return scene.messages.displayCardMessages(effects, effect => phase.removeModificatorsFromEffects([effect], true));
    }

    /// <summary>The messages that were on the screen when the player left the war.</summary>
    List<DisplayMessageEffect> leftStanding() =>
        [
            .. (currentPhase?.getModificators() ?? new())
                .Where(mark => mark.effect == ModificatorEffectType.PhaseDisplayMessage && mark.valueAsBool())
                .Select(mark => sc.cards.cardEffectWithId(mark.originObjectId))
                .OfType<DisplayMessageEffect>(),
        ];
}
