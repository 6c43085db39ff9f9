using System.Collections;

namespace Orvane.Rules;

/// <summary>The only request that is saved: a pending reinforcement keeps it.</summary>
public sealed class UnitSelectionRequest : UserSelectionRequest<QV_Unit>
{
    public UnitSelectionRequest() : base(SelectionRequestType.Units) { }

    public UnitSelectionRequest(List<QV_Unit>? units, QV_NationSide? side, int min, int max, string? title, bool filter = false)
        : base(SelectionRequestType.Units, units, side, min, max, title, filter) { }

    public override void filterSelectableUnits(IList? filterList) => throw new NotImplementedException();
}
