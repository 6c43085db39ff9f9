namespace Orvane.Rules;

public partial class RegionAnchorUnit
{
    public void setStack(QV_UnitStack stack)
    {
        stacks.setStack(stack);
        occupied();
    }

    public void addStack(QV_UnitStack stack)
    {
        stacks.addStack(stack);
        occupied();
    }

    public void addUnit(QV_Unit unit)
    {
        stacks.addUnit(unit);
        occupied();
    }

    // The slot must be switched on, because otherwise it loses its units when the war is loaded.
    void occupied()
    {
        enabled = true;
        stacks.setPoolStatus(UnitStatusType.On_Map);
        updateGradePenalty();
    }

    /// <summary>Updates the penalty that the leader in this slot gets for commanding too many units.</summary>
    void updateGradePenalty() => toStack.updateGradePenalty();

    public void removeStack(QV_UnitStack? stack)
    {
        if (stack?.Any(unit => contains(unit, false)) != true)
            return;
        stacks.removeStack(stack);
        updateGradePenalty();
    }

    public void removeDeadUnits()
    {
        stacks.removeDeadUnits();
        updateGradePenalty();
    }

    public void resetUnits() => stacks.resetUnits();

    public void resetPanics() => stacks.resetPanics();

    /// <summary>Adds the stacks of another slot. That slot is not changed.</summary>
    public void fusion(RegionAnchorUnit? anchor)
    {
        stacks.addStack(anchor?.stacks);
        updateGradePenalty();
    }

    public void fusionUnitStacks() => stacks.fusion();

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (isHosted)
            record["enabled"] = false;
        else if (!free)
            record["units"] = stacks.toStringList();
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;
        stacks.fromStringList(ParserUtil.getFromDict<List<object?>>(dictionary, "units"));
        return true;
    }

    /// <summary>Replaces placeholders by the registered units. At the beginning of a war, all units in the slot become one stack. A loaded
    /// war keeps its stacks, and the penalties of their leaders.</summary>
    public override void updateIdModels(ScenarioController sc)
    {
        stacks.updateIdModels(sc);
        if (free)
            return;
        if (!sc.isResuming)
            setStack(sc.units.newStack(toStack));
        enabled = true;
        stacks.setPoolStatus(UnitStatusType.On_Map);
    }
}
