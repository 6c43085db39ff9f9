namespace Orvane.Rules;

/// <summary>Asks for units. This is the only kind of request that is saved, as part of a pending reinforcement.</summary>
public sealed class UnitSelectionRequest : UserSelectionRequest<QV_Unit>
{
    public UnitSelectionRequest()
        : base(SelectionRequestType.Units) { }

    public UnitSelectionRequest(List<QV_Unit>? units, QV_NationSide? side, int min, int max, string? title, bool filter = false)
        : base(SelectionRequestType.Units, units, side, min, max, title, filter) { }

    public override void filterSelectableUnits(IList? filterList)
    {
        if (!filterWithPrevSelection || standsIn(filterList) is not { } isInside)
            return;
        selectableItems = selectableItems?.FindAll(unit => isInside(new QV_UnitStack(unit)));
        fixMinAndMax();
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var dictionary = base.toDictionary();
        if (selectableItems is { Count: > 0 })
            dictionary["items"] = selectableItems.ConvertAll(unit => (object?)unit.id.ToString());
        return dictionary;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (!base.fromDictionary(dictionary))
            return false;
        selectableItems = ParserUtil.createModelListFromDict<QV_Unit>(dictionary, "items");
        return selectableItems is { Count: > 0 };
    }

    public override void updateIdModels(ScenarioController sc)
    {
        base.updateIdModels(sc);
        Placeholder.resolve(selectableItems, id => sc.units[id]);
        if (selectableItems is { Count: 0 })
            selectableItems = null;
    }
}
