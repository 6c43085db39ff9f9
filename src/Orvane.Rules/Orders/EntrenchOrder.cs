namespace Orvane.Rules;

/// <summary>The stack digs in. It can still march, and leaves its trench by that.</summary>
public sealed class EntrenchOrder(OrderedUnits given) : StackOrder(given)
{
    protected override bool isOffered =>
        region?.domain == DomainType.Land
        && given.moves(DomainType.Land)
        && given.phase != GamePhaseType.Purchase
        && side?.canEntrench == true;

    public override string? refusal =>
        units.isEntrenched() ? "Order_IsEntrenched"
        : units.hasMoved() ? "Order_HasMoved"
        : null;

    protected override void act() => units.setEntrenched(true);
}
