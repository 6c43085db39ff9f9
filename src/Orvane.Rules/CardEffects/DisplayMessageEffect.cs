using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>A message written for the scenario. It is shown at once, in a certain phase or step of a battle,
/// or after an action of the player.</summary>
public sealed class DisplayMessageEffect : CardEffect
{
    public DisplayMessageEffect()
    {
        canBeAppliedInBattle = true;
        canBeAppliedInSiege = true;
    }

    public string title { get; private set; } = "";
    public string content { get; private set; } = "";

    /// <summary>The picture of the message: a file in the scenario's folder of tutorial pictures.</summary>
    public string? picturePath { get; private set; }
    public bool blockUI { get; private set; }
    public GamePhaseType showPhase { get; private set; }

    /// <summary>The time in seconds before the message appears.</summary>
    public int showDelay { get; private set; }
    public QV_RegionList? regionsToFrame { get; private set; }
    public QV_UnitStack? unitsToFrame { get; private set; }

    public UserActionEventType triggerType { get; private set; }
    public QV_UnitStack? triggerUnits { get; private set; }
    public QV_Region? triggerUnitsArrivalRegion { get; private set; }
    public QV_CardDeck? triggerCards { get; private set; }

    public UIHighlightableElement highlightType { get; private set; }
    public QV_Unit? highlightedUnit { get; private set; }
    public QV_RegionList? highlightPath { get; private set; }
    public UIHighlightPathEndpoint pathEndpoint { get; private set; } = UIHighlightPathEndpoint.FreeStackAnchor;
    public QV_Unit? pathEndpointUnit { get; private set; }
    public QV_Region? highlightRegion { get; private set; }

    public BattlePhaseType battlePhase { get; private set; }
    public DomainType battleDomain { get; private set; }

    public bool autoFrame => regionsToFrame is { count: > 0 } || unitsToFrame is { isEmpty: false };

    /// <summary>Whether the message points at something that exists only on the screen of a phase.</summary>
    public bool requiresPhaseScene =>
        highlightType
            is UIHighlightableElement.CardBuyButton
                or UIHighlightableElement.ReplacementBuyButton
                or UIHighlightableElement.PurchasableUnit;
    public bool requiresPhaseInitialized => highlightType == UIHighlightableElement.MobileUnit && highlightPath is { count: > 0 };

    protected override void define(Dictionary<string, object?> record)
    {
        title = getStringFromDict(record, "title", "");
        content = getStringFromDict(record, "content", "");
        picturePath = has(record, "picture") ? getStringFromDict(record, "picture", "") : null;
        blockUI = getBooleanFromDict(record, "blockUI", false);
        battlePhase = getEnumFromDict(record, "battlePhase", BattlePhaseType.Start);
        showPhase = getEnumFromDict(record, "showPhase", GamePhaseType.None);
        battleDomain = showPhase switch
        {
            GamePhaseType.PreAerialBattle => DomainType.Air,
            GamePhaseType.PreGroundBattle => DomainType.Land,
            GamePhaseType.PreNavalBattle => DomainType.Sea,
            _ => DomainType.None,
        };
        showDelay = getInt32FromDict(record, "showDelay", 0);
        regionsToFrame = regionsIn(record, "regionsToFrame");
        unitsToFrame = unitsIn(record, "unitsToFrame");
        defineTrigger(record);
        defineHighlight(record);
    }

    void defineTrigger(Dictionary<string, object?> record)
    {
        triggerType = getEnumFromDict(record, "trigger", UserActionEventType.None);
        if (triggerType == UserActionEventType.None)
            return;
        triggerUnits = unitsIn(record, "triggerUnits");
        triggerCards = createModelListFromDict<QV_Card>(record, "triggerCards") is { Count: > 0 } cards ? new(cards) : null;
        triggerUnitsArrivalRegion = Placeholder.from<QV_Region>(record, "arrivalRegion");
    }

    void defineHighlight(Dictionary<string, object?> record)
    {
        highlightType = getEnumFromDict(record, "highlight", UIHighlightableElement.None);
        if (highlightType == UIHighlightableElement.None)
            return;
        highlightedUnit = Placeholder.from<QV_Unit>(record, "highlightedUnit");
        highlightPath = regionsIn(record, "highlightPath");
        highlightRegion = Placeholder.from<QV_Region>(record, "highlightRegion");
        pathEndpointUnit = Placeholder.from<QV_Unit>(record, "pathEndpointUnit");
        pathEndpoint = getEnumFromDict(record, "pathEndpoint", UIHighlightPathEndpoint.FreeStackAnchor);
    }

    static QV_RegionList? regionsIn(Dictionary<string, object?> record, string key) =>
        createModelListFromDict<QV_Region>(record, key) is { Count: > 0 } regions ? new(regions) : null;

    static QV_UnitStack? unitsIn(Dictionary<string, object?> record, string key) =>
        createModelListFromDict<QV_Unit>(record, key) is { Count: > 0 } units ? new(units) : null;

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        regionsToFrame?.updateIdModels(sc);
        highlightPath?.updateIdModels(sc);
        unitsToFrame?.updateIdModels(sc);
        triggerUnits?.updateIdModels(sc);
        if (triggerCards != null)
            triggerCards = new(triggerCards.Select(other => sc.cards[other.id]).OfType<QV_Card>());
        highlightedUnit = sc.units.registered(highlightedUnit);
        pathEndpointUnit = sc.units.registered(pathEndpointUnit);
        highlightRegion = sc.regions.registered(highlightRegion);
        triggerUnitsArrivalRegion = sc.regions.registered(triggerUnitsArrivalRegion);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        content != "";

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (showPhase == GamePhaseType.None && triggerType == UserActionEventType.None)
            return [new(CardEffectGUIFeedbackType.DisplayMessage, new List<DisplayMessageEffect> { this }, this)];

        // The phase keeps the message until it has been shown.
        var phase = showPhase == GamePhaseType.None ? sc.phases.current : sc.phases.getPhase(showPhase);
        phase?.addModificator(
            modificator(ModificatorEffectType.PhaseDisplayMessage, ModificatorType.Alteration, "") with
            {
                description = "",
                phase = phase.type,
            }
        );
        return [];
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc) =>
        [new(CardEffectGUIFeedbackType.HideMessage, new List<DisplayMessageEffect> { this }, this)];

    public override string ToString() =>
        $"[DisplayMessageEffect: title={title}, content={content}, blockUI={blockUI}, battlePhase={battlePhase}]";
}
