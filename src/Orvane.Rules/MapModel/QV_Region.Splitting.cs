namespace Orvane.Rules;

public partial class QV_Region
{
    /// <summary>Gives a part of the units in a slot a slot of their own. All of them, or none, stay together.</summary>
    public RegionAnchorUnit split(RegionAnchorUnit slot, QV_UnitStack? toSplit)
    {
        var part = slot.toStack.commonUnits(toSplit);
        if (part.isEmpty || part.count == slot.unitCount)
            return slot;

        slot.removeStack(part);
        var apart = placeStack(part);
        MapEvents.tell(new StackSplit(this, slot, apart));
        return apart;
    }
}
