namespace Orvane.Rules;

/// <summary>How most kinds come to their targets.</summary>
public abstract partial class CardEffect
{
    // Its answer becomes the targets.
    UserSelectionRequest? targetRequest;

    protected bool hasDuration => duration is { isValid: true };
    protected bool hasChoice => targetChoice is { isValid: true };

    /// <summary>Of possibleTargets all when there is nothing to choose, some at random, or those that a side names.</summary>
    /// <param name="complement">What will happen to them, for the title of the request.</param>
    /// <param name="chooser">None: the side that the target choice names.</param>
    /// <param name="insidePlaces">Only what stands in the places that the request before this one chose.</param>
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

    /// <summary>All candidates, whatever the target choice says.</summary>
    protected List<UserSelectionRequest> takeAll()
    {
        targets = possibleTargets;
        return selectionRequests;
    }

    /// <summary>The targets will be what this request is answered with.</summary>
    protected List<UserSelectionRequest> ask(UserSelectionRequest request)
    {
        targets = null;
        selectionRequests.Add(targetRequest = request);
        return selectionRequests;
    }

    /// <summary>The card's side names one region, unless there is only one.</summary>
    protected List<UserSelectionRequest> chooseRegion(List<QV_Region> candidates, string title)
    {
        if (candidates.Count != 1)
            return ask(new RegionSelectionRequest(candidates, card?.side, 1, 1, title));
        targets = candidates;
        return selectionRequests;
    }

    /// <summary>Takes over what fits of the previous effect's targets, in a list of its own. Nothing left skips the effect.</summary>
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

    /// <summary>The target units; of target stacks those that fit.</summary>
    protected List<QV_Unit> getModelsToModify(Predicate<QV_Unit>? fits = null) =>
        targets switch
        {
            List<QV_Unit> units => units,
            List<QV_UnitStackList> stacks => [.. stacks.SelectMany(stack => stack.toUnit()).Where(unit => fits == null || fits(unit))],
            _ => [],
        };
}
