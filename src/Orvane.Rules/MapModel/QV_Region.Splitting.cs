namespace Orvane.Rules;

public partial class QV_Region
{
    /// <summary>Moves some of the units in a slot to a slot of their own, and returns it. If these are all units or none, returns
    /// the old slot and changes nothing.</summary>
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
