namespace Orvane.Rules;

/// <summary>Entrenches the stack. It can still move, but leaves its trench by moving.</summary>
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
