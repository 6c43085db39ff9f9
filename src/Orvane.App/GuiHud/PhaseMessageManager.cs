namespace Orvane.App;

/// <summary>Finds the scripted messages that are due: as a phase starts, as its screen
/// opens, at a step of battle, or after an act of the player. Each shows once.</summary>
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

    /// <summary>A battle tells the messages of the list from which it was chosen; the lists themselves tell none.</summary>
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

    /// <summary>Ends when the last of them has been read.</summary>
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
        // A lesson about a card may point at nothing that the phase has still to prepare.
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

    /// <summary>A card may say one thing for the march that it wants, and under the
    /// same title another for any other march. Only one of them comes true.</summary>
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
                // One that names no phase belongs to the phase in which its card was played.
                && (effect.showPhase == GamePhaseType.None || effect.showPhase == phase.type)
                && (phaseInitialized || !effect.requiresPhaseInitialized)
                && (!effect.requiresPhaseScene || isPhaseSceneLoaded)
                && canBeFollowed(effect)
            select effect,
        ];
    }

    /// <summary>Nobody learns to buy replacements while nobody needs one. The lesson waits for the next turn.</summary>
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

    /// <summary>What stood on the screen when the war was left.</summary>
    List<DisplayMessageEffect> leftStanding() =>
        [
            .. (currentPhase?.getModificators() ?? new())
                .Where(mark => mark.effect == ModificatorEffectType.PhaseDisplayMessage && mark.valueAsBool())
                .Select(mark => sc.cards.cardEffectWithId(mark.originObjectId))
                .OfType<DisplayMessageEffect>(),
        ];
}
