using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes units or stacks lose strength points outside battles, anywhere or in chosen places. For each unit or stack, a die may
/// decide whether it loses any.</summary>
public sealed class InflictLossesOutsideBattleEffect : CardEffect
{
    // The request to choose the places where units take losses. Null if no player chooses them.
    UserSelectionRequest? placeRequest;

    public InflictLossesOutsideBattleEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks];

    public bool restrictToLocation { get; set; }
    public LocationSelection? location { get; set; }
    public CardEffectTargetChoice? locationChoice { get; set; }
    public LossDistribution lossDistribInStacks { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        restrictToLocation = getBooleanFromDict(record, "restrLocation", false);
        if (restrictToLocation && has(record, "location") && has(record, "locationChoice"))
        {
            location = LocationSelection.from(record, "location");
            (locationChoice = new()).fromDictionary(getFromDict<Dictionary<string, object?>>(record, "locationChoice"));
        }
        if (targetType == CardEffectTargetType.Stacks)
            lossDistribInStacks = getEnumFromDict(record, "lossDitrib", LossDistribution.None);
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        locationChoice?.updateIdModels(sc);
        location?.updateIdModels(sc);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (valueChange == null || !hasChoice || (restrictToLocation && !hasLocation(sc)))
            return false;
        possibleTargets = targetType switch
        {
            CardEffectTargetType.Units when restrictToLocation => location!.removeUnitsOutside(
                unitSelection?.units().toUnit(),
                sc.regions,
                card?.side,
                true
            ),
            CardEffectTargetType.Units => unitSelection?.units().withStatus(UnitStatusType.On_Map).toUnit(),
            CardEffectTargetType.Stacks when lossDistribInStacks != LossDistribution.None => inLocation(
                stackSelection?.stacks(sc.regions, null, null)?.FindAll(hasSoldiers),
                sc
            ),
            _ => null,
        };
        return possibleTargets is { Count: > 0 };
    }

    // Stacks without combat units lose nothing, so they are no targets.
    static bool hasSoldiers(QV_UnitStackList stack) => stack.toUnit().Exists(unit => unit.isCombat);

    // Leaves out stacks outside the places where the card acts. Otherwise the card could be played without any effect.
    List<QV_UnitStackList>? inLocation(List<QV_UnitStackList>? stacks, ScenarioController sc) =>
        restrictToLocation ? location!.removeStacksOutside(stacks, sc.regions, card?.side, true) : stacks;

    bool hasLocation(ScenarioController sc) =>
        location is { type: not LocationType.Stacks } && locationChoice is { isValid: true } && location.count(sc.regions, null) > 0;

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets)
    {
        placeRequest = null;
        if (!restrictToLocation)
            return chooseTargets();

        choosePlaces();
        if (possibleTargets is not { Count: > 0 })
            return null;

        // If no player chooses the targets, they are determined later, when the places are known.
        bool isPointedAt = targetChoiceType == ChoiceType.PlayerChoice && targetChoice!.needsChoice(possibleTargets.Count);
        return placeRequest == null || isPointedAt ? chooseTargets(insidePlaces: placeRequest != null) : selectionRequests;
    }

    void choosePlaces()
    {
        var places = location!.places(card?.side, GM.regions).FindAll(place => inside([place]).Count > 0);
        if (!locationChoice!.needsChoice(places.Count))
            possibleTargets = inside(places);
        else if (locationChoice.type != ChoiceType.PlayerChoice)
            possibleTargets = inside(locationChoice.selectRandomItems(places) ?? []);
        else
            selectionRequests.Add(
                placeRequest = location.requestFor(
                    places,
                    locationChoice.choosingSide,
                    locationChoice.minNumber,
                    locationChoice.maxNumber,
                    getRequestMessage("CardsGUI_SelectTargetRegions", null)
                )
            );
    }

    /// <summary>Returns the candidates that are in one of the places.</summary>
    IList inside(IEnumerable<QV_CoreModel> places) =>
        possibleTargets switch
        {
            List<QV_Unit> units => units.FindAll(unit => places.Any(place => holds(place, unit))),
            List<QV_UnitStackList> stacks => stacks.FindAll(stack => places.Any(place => holds(place, stack.firstUnit))),
            _ => new List<QV_Unit>(),
        };

    static bool holds(QV_CoreModel place, QV_Unit? unit) =>
        place is QV_Region region ? region.contains(unit, true, false) : place is QV_Structure structure && structure.contains(unit);

    protected override bool onSelectionsCompleteImpl()
    {
        if (placeRequest == null || selectionRequests.Count > 1)
            return base.onSelectionsCompleteImpl();
        possibleTargets = inside(placeRequest.getSelection().Cast<QV_CoreModel>());
        chooseTargets();
        return true;
    }

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) =>
        targets switch
        {
            List<QV_Unit> units =>
            [
                new(
                    CardEffectGUIFeedbackType.DamagedUnits,
                    units.ConvertAll(unit =>
                    {
                        int damages = losses(unit.stepsCurrent, out int die);
                        return new CardUnitDamage(cardId, unit, damages, onTargetRoll, die);
                    }),
                    this
                ),
            ],
            List<QV_UnitStackList> stacks =>
            [
                new(
                    CardEffectGUIFeedbackType.DamagedStacks,
                    stacks.ConvertAll(stack =>
                    {
                        int damages = losses(stack.toStack().withCategory(UnitCategoryType.Combat).stepCount, out int die);
                        return new CardStackDamage(cardId, stack, damages, lossDistribInStacks, onTargetRoll, die);
                    }),
                    this
                ),
            ],
            _ => null,
        };

    Guid cardId => card?.id ?? Guid.Empty;

    int losses(int steps, out int die)
    {
        die = onTargetRoll ? SystemUtil.randomRange(0, SharedData.diceMaxValue) : -1;
        return !onTargetRoll || (die >= targetRollMin && die <= targetRollMax) ? valueChange!.getModificatorValue(steps) : 0;
    }
}
