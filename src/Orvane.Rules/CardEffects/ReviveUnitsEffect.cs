using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Brings back units that have been destroyed. As long as the effect lasts, this happens again in every
/// reinforcement phase of its side.</summary>
public sealed class ReviveUnitsEffect : CardEffect
{
    UserSelectionRequest? placeRequest;

    public ReviveUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units];

    public QV_NationSide? targetSide { get; set; }
    public bool reduced { get; set; }

    /// <summary>Whether weakened units are also restored to full strength.</summary>
    public bool putReducedUnitsFaceUp { get; set; }
    public QV_Unit? targetUnit { get; set; }
    public bool onlyWithTarget { get; set; }
    public bool replaceTarget { get; set; }
    public LocationSelection? destination { get; set; }
    public QV_Region? destRegion { get; set; }
    public QV_Structure? destStructure { get; set; }

    /// <summary>The reinforcement made by the last application. The reinforcement phase brings it onto the map.</summary>
    public Reinforcement? reinforcement { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        targetSide = Placeholder.from<QV_NationSide>(record, "sideId");
        reduced = getBooleanFromDict(record, "reduced", false);
        putReducedUnitsFaceUp = getBooleanFromDict(record, "healReducedUnits", false);
        targetUnit = Placeholder.from<QV_Unit>(record, "withUnit");
        if (targetUnit != null)
        {
            onlyWithTarget = getBooleanFromDict(record, "onlyWithUnit", false);
            replaceTarget = getBooleanFromDict(record, "replaceUnit", false);
        }
        if (!onlyWithTarget)
            destination = LocationSelection.from(record, "destination");
    }

    protected override bool fromDictionaryImpl(Dictionary<string, object?> paramsDict, bool fromSave)
    {
        if (fromSave && getFromDict<Dictionary<string, object?>>(paramsDict, "reinforcement") is { } record)
        {
            reinforcement = new();
            if (!reinforcement.fromDictionary(record))
                reinforcement = null;
        }
        return base.fromDictionaryImpl(paramsDict, fromSave);
    }

    protected override void toDictionaryImpl(Dictionary<string, object?> paramsDict)
    {
        if (reinforcement != null)
            paramsDict["reinforcement"] = reinforcement.toDictionary();
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        targetSide = sc.nationSides.registered(targetSide);
        destination?.updateIdModels(sc);
        reinforcement?.updateIdModels(sc);
        targetUnit = sc.units.registered(targetUnit);
    }

    bool targetIsThere => targetUnit is { isDead: false } && targetUnit.hasStatus(UnitStatusType.On_Map);

    /// <summary>Whether a place has to be chosen. Units that return together with a unit on the map need no place of their own.</summary>
    bool needsPlace => !targetIsThere && !onlyWithTarget;

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (targetSide == null || !hasDuration || !hasChoice || unitSelection == null)
            return false;
        if (onlyWithTarget ? !targetIsThere && !spansSeveralTurns : places(sc).Count == 0)
            return false;

        var units = unitSelection.units();
        List<QV_Unit> candidates = units.reconstructibleUnits().withSide(card?.side)?.toUnit() ?? [];
        if (putReducedUnitsFaceUp)
            candidates.AddRange(weakened(units).Except(candidates));
        possibleTargets = candidates;
        return spansSeveralTurns || candidates.Count > 0;
    }

    static IEnumerable<QV_Unit> weakened(QV_UnitStack units) => units.withCategory(UnitCategoryType.Combat).weakened();

    List<QV_CoreModel> places(ScenarioController sc) => destination?.places(card?.side, sc.regions) ?? [];

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets)
    {
        chooseTargets(reduced ? "CardsGUI_RebuildReduced" : "CardsGUI_Rebuild");
        (placeRequest, destRegion, destStructure) = (null, null, null);
        if (!needsPlace)
            return selectionRequests;

        if (places(GM.sc) is [var only])
            goTo(only);
        else
            selectionRequests.Add(
                placeRequest = destination!.requestFor(
                    places(GM.sc),
                    card?.side,
                    1,
                    1,
                    L.str(
                        destination.type == LocationType.Regions
                            ? "Reinforcements_SelectDestinationRegion"
                            : "Reinforcements_SelectDestinationStructure"
                    )
                )
            );
        return selectionRequests;
    }

    void goTo(object? place) => (destRegion, destStructure) = (place as QV_Region, place as QV_Structure);

    protected override bool onSelectionsCompleteImpl()
    {
        if (placeRequest != null)
            goTo(placeRequest.getSelection()[0]);
        return base.onSelectionsCompleteImpl();
    }

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = new QV_UnitStack(getModelsToModify());
        reinforcement = units.reconstructibleUnits().isEmpty ? null : new Reinforcement(this, sc.currentTurn, card!);

        // If the side has already had its reinforcement phase this turn and the effect ends before the next one, the reinforcement
        // must be scheduled, or it would never arrive.
        if (
            reinforcement != null
            && !spansSeveralTurns
            && ZUN_PhaseReinforcement.nextTurnFor(card!.side, sc) is var turn
            && turn > sc.currentTurn
        )
        {
            reinforcement.turnNumber = turn;
            sc.phases.the<ZUN_PhaseReinforcement>().addReinforcement(reinforcement);
        }

        List<QV_Unit> healed = putReducedUnitsFaceUp ? [.. weakened(units)] : [];
        foreach (var unit in healed)
            unit.fillMaxSteps();
        return healed.Count == 0 ? [] : [new(CardEffectGUIFeedbackType.UnitsHealed, healed, this)];
    }
}
