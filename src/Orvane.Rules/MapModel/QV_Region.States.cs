namespace Orvane.Rules;

public partial class QV_Region
{
    /// <summary>What the region shows while a move, a drop or a choice is planned. Never saved.</summary>
    public RegionState selection { get; set; }

    /// <summary>Ratings of the path finder are not shown.</summary>
    public void setSelectState(RegionState state, bool showSelectionState)
    {
        selection = state;
        if (showSelectionState) MapEvents.tell(new RegionStateChanged(this, state));
    }

    public void clearState()
    {
        if (selection != RegionState.None) setSelectState(RegionState.None, true);
        clearDiplomacy();
    }

    public void clearState(RegionState[]? states)
    {
        if (states?.Contains(selection) == true) clearState();
    }

    public void clearRegionsMoveState()
    {
        if (selection is >= RegionState.MoveHighlighted and <= RegionState.MoveUnitNotAcceptedDiplomacy
            and not (RegionState.MoveSelectedNoNationality or RegionState.MoveNotAuthorized)) clearState();
    }

    /// <summary>Marks the region when the stack may not go there at all.</summary>
    public void updateAcceptMoveState(QV_UnitStack? stack, QV_NationSide? movingSide)
    {
        var state = accept(stack, movingSide, testDomain: false);
        if (state != RegionState.MoveSelectedPass) setSelectState(state, true);
    }

    /// <summary>Bought units are held over the region: it shows whether they can be built here.</summary>
    public void updateDnDStatus(ZUN_PhasePurchase phase, QV_UnitStack units) =>
        setSelectState(phase.canBeDropped(this, units) ? RegionState.MoveSelectedPass : RegionState.MoveSelectedFail, true);

    /// <summary>They are held elsewhere now. A region that would take them stays marked.</summary>
    public void endDnDStatus() =>
        setSelectState(selection == RegionState.MoveSelectedPass ? RegionState.DropAccepted : RegionState.None, true);

    /// <summary>Puts them into production; answers the reason of a refusal.</summary>
    public string? onDrop(ZUN_PhasePurchase phase, QV_UnitStack units)
    {
        setSelectState(RegionState.None, true);
        return phase.dropBoughtUnit(this, units);
    }
}
