namespace Orvane.App;

/// <summary>Shows the scripted messages of cards, such as the lessons of the tutorial. A message can belong to the start of a phase, the
/// opening of its screen, a step of a battle, or something that the player does. Each is shown only once.</summary>
sealed partial class PhaseMessageManager : IWarListener
{
    readonly GameScene scene;
    QV_Phase? currentPhase;

    /// <summary>Whether a phase has begun or a message was shown since the war was opened. If not, the loaded phase still contains the
    /// messages that were open when the war was saved.</summary>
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

    /// <summary>Returns the phase whose messages have to be shown. During a battle this is the phase in which the player has chosen the
    /// battle from a list. Null if no messages can belong to the phase.</summary>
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

    /// <summary>Shows the messages that belong to the start of the current phase. Ends when the last one has been read.</summary>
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
        // A card can be played before its phase has been prepared. Messages that need a prepared phase are left out then.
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

    /// <summary>Removes messages that do not apply. A card may have two messages with the same title: one for the move that it asks the
    /// player to make, and one for every other move. Only the one that fits the player's move is kept.</summary>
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
                // If a message does not say in which phase it is shown, that is the phase in which its card was played.
                && (effect.showPhase == GamePhaseType.None || effect.showPhase == phase.type)
                && (phaseInitialized || !effect.requiresPhaseInitialized)
                && (!effect.requiresPhaseScene || isPhaseSceneLoaded)
                && canBeFollowed(effect)
            select effect,
        ];
    }

    /// <summary>Whether the player can do now what the message explains. If no unit needs a replacement, the lesson about buying
    /// replacements is shown in a later turn.</summary>
    bool canBeFollowed(DisplayMessageEffect effect) =>
        effect.highlightType != UIHighlightableElement.ReplacementBuyButton || currentPhase is not ZUN_PhasePurchase { maxRepairsCount: 0 };

    bool isPhaseSceneLoaded => scene.openScreens.Any(screen => screen.isPhaseScene);

    Task displayMessages(List<DisplayMessageEffect> effects)
    {
        if (effects.Count == 0 || currentPhase is not { } phase)
            return Task.CompletedTask;
        hasBegun = true;
        phase.markAsShown(effects);
        return scene.messages.displayCardMessages(effects, effect => phase.removeModificatorsFromEffects([effect], true));
    }

    /// <summary>Returns the messages that were open when the player left the war. They are shown again when it continues.</summary>
    List<DisplayMessageEffect> leftStanding() =>
        [
            .. (currentPhase?.getModificators() ?? new())
                .Where(mark => mark.effect == ModificatorEffectType.PhaseDisplayMessage && mark.valueAsBool())
                .Select(mark => sc.cards.cardEffectWithId(mark.originObjectId))
                .OfType<DisplayMessageEffect>(),
        ];
}
