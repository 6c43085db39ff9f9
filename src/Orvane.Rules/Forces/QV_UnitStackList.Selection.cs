namespace Orvane.Rules;

/// <summary>Methods that select units from all stacks.</summary>
public partial class QV_UnitStackList
{
    QV_UnitStack gather(Func<QV_UnitStack, QV_UnitStack?> selection)
    {
        var gathered = new QV_UnitStack();
        foreach (var stack in stacks)
            gathered.addUnit(selection(stack));
        return gathered;
    }

    public QV_UnitStack withMainMoveDomain(params ReadOnlySpan<DomainType> domain)
    {
        var gathered = new QV_UnitStack();
        foreach (var stack in stacks)
            gathered.addUnit(stack.withMainMoveDomain(domain));
        return gathered;
    }

    public QV_UnitStack withSide(QV_NationSide? side) => gather(stack => stack.withSide(side));

    public QV_UnitStack withoutSide(QV_NationSide? side) => gather(stack => stack.withoutSide(side));

    public QV_UnitStack supply() => gather(static stack => stack.supply());
}
