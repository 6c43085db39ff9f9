namespace Orvane.Rules;

/// <summary>Asks for stack lists. Since they have no id, two count as the same if they hold the same units in the same order.</summary>
public sealed class StackSelectionRequest(
    List<QV_UnitStackList>? stacks,
    QV_NationSide? side,
    int min,
    int max,
    string? title,
    bool filter = false
) : UserSelectionRequest<QV_UnitStackList>(SelectionRequestType.Stacks, stacks, side, min, max, title, filter)
{
    protected override bool same(QV_UnitStackList one, QV_UnitStackList other) =>
        one.toUnit() is { Count: > 0 } units && units.SequenceEqual(other.toUnit());

    public override void filterSelectableUnits(IList? filterList)
    {
        if (!filterWithPrevSelection || standsIn(filterList) is not { } isInside)
            return;
        selectableItems = selectableItems?.FindAll(stack => isInside(stack.toStack()));
        fixMinAndMax();
    }
}
