namespace Orvane.Rules;

/// <summary>Gives the chosen units a slot of their own in the same region.</summary>
public sealed class SplitOrder(OrderedUnits given) : StackOrder(given)
{
    public override QV_UnitStack units => given.chosen;

    protected override bool isOffered =>
        !units.isEmpty
        && !given.isWhole
        && given.phase switch
        {
            GamePhaseType.LandMovement => region?.domain == DomainType.Land,
            GamePhaseType.NavalMovement => region?.domain == DomainType.Sea,
            GamePhaseType.AerialMovement or GamePhaseType.AerialDefenseMovement => true,
            _ => false,
        };

    public override string? refusal =>
        region?.isInBattle == true ? "Order_InBattle"
        : units.hasImmobile(true) ? "Order_SomeCannotMove"
        : null;

    protected override void act()
    {
        if (region?.anchors.anchorUnit(units[0], false) is { } slot)
        {
            region.split(slot, units);
            return;
        }
        // The aircraft are at an airport or on a ship, so they take off into the region around it.
        if (sc.regions.regionWith(units[0], true, true) is not { } above)
            return;
        sc.place(units, above.firstFreeAnchorUnit() ?? (RegionAnchorUnit)above.addAnchor(RegionAnchorType.UnitsStack));
        sc.table.tell(new StackMoved(new(units), [above], DomainType.Air));
    }
}
