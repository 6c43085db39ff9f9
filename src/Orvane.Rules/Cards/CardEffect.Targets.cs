namespace Orvane.Rules;

/// <summary>The usual ways in which an effect gets its targets.</summary>
public abstract partial class CardEffect
{
    // The request by which a player chooses the targets.
    UserSelectionRequest? targetRequest;

    protected bool hasDuration => duration is { isValid: true };
    protected bool hasChoice => targetChoice is { isValid: true };

    /// <summary>Chooses targets from possibleTargets: all if there is no choice, some at random, or those that a player selects.
    /// Returns the requests to the player.</summary>
    /// <param name="complement">The key of a text that says what will happen to the targets, for the title of the request.</param>
    /// <param name="chooser">The side that chooses the targets. If null, `targetChoice` says which side chooses.</param>
    /// <param name="insidePlaces">Whether only targets inside the places chosen in the previous request are allowed.</param>
    protected List<UserSelectionRequest> chooseTargets(string? complement = null, QV_NationSide? chooser = null, bool insidePlaces = false)
    {
        targets = null;
        switch (possibleTargets)
        {
            case List<QV_Unit> units:
                choose(units, "CardsGUI_SelectTargetUnits", (side, min, max, title) =>
                    targetType == CardEffectTargetType.UnitsEngagedInBattle
                        ? new EngagedUnitSelectionRequest(units, side, min, max, title)
                        : new UnitSelectionRequest(units, side, min, max, title, insidePlaces)
                );
                break;
            case List<QV_UnitStackList> stacks:
                choose(stacks, "CardsGUI_SelectTargetStacks", (side, min, max, title) =>
                    new StackSelectionRequest(stacks, side, min, max, title, insidePlaces)
                );
                break;
            case List<QV_Region> regions:
                choose(regions, "CardsGUI_SelectTargetRegions", (side, min, max, title) =>
                    new RegionSelectionRequest(regions, side, min, max, title)
                );
                break;
            case List<QV_Structure> structures:
                choose(structures, "CardsGUI_SelectTargetStructures", (side, min, max, title) =>
                    new StructureSelectionRequest(structures, side, min, max, title)
                );
                break;
        }
        return selectionRequests;

        void choose<T>(List<T> candidates, string titleKey, Func<QV_NationSide?, int, int, string, UserSelectionRequest> request)
        {
            if (targetChoice is not { } choice || !choice.needsChoice(candidates.Count))
                targets = candidates;
            else if (targetChoiceType != ChoiceType.PlayerChoice)
                targets = choice.selectRandomItems(candidates);
            else
                ask(request(chooser ?? choice.choosingSide, choice.minNumber, choice.maxNumber, getRequestMessage(titleKey, complement)));
        }
    }

    /// <summary>Takes all candidates as targets, whatever the target choice says.</summary>
    protected List<UserSelectionRequest> takeAll()
    {
        targets = possibleTargets;
        return selectionRequests;
    }

    /// <summary>Adds a request by which a player chooses the targets.</summary>
    protected List<UserSelectionRequest> ask(UserSelectionRequest request)
    {
        targets = null;
        selectionRequests.Add(targetRequest = request);
        return selectionRequests;
    }

    /// <summary>Lets the card's side choose one region. A single candidate is taken without asking.</summary>
    protected List<UserSelectionRequest> chooseRegion(List<QV_Region> candidates, string title)
    {
        if (candidates.Count != 1)
            return ask(new RegionSelectionRequest(candidates, card?.side, 1, 1, title));
        targets = candidates;
        return selectionRequests;
    }

    /// <summary>Takes as targets those of the previous effect for which `fits` is true. Returns null if there are none: this effect is then
    /// skipped.</summary>
    protected List<UserSelectionRequest>? takeOver(IList? previousTargets, Predicate<QV_Unit> fits)
    {
        targets = previousTargets switch
        {
            List<QV_Unit> units => units.FindAll(fits),
            List<QV_UnitStackList> stacks => stacks.FindAll(stack => stack.toUnit().Exists(fits)),
            _ => null,
        };
        return targets is { Count: > 0 } ? selectionRequests : null;
    }

    /// <summary>Returns the target units. If the targets are stacks, returns those of their units that fit.</summary>
    protected List<QV_Unit> getModelsToModify(Predicate<QV_Unit>? fits = null) =>
        targets switch
        {
            List<QV_Unit> units => units,
            List<QV_UnitStackList> stacks => [.. stacks.SelectMany(stack => stack.toUnit()).Where(unit => fits == null || fits(unit))],
            _ => [],
        };
}
