namespace Orvane.Rules;

/// <summary>Takes units out of production, so that they are for sale again.</summary>
public sealed class CancelProductionOrder(OrderedUnits given) : StackOrder(given)
{
    public override QV_UnitStack units => new(given.chosen.toUnit().FindAll(unit => unit.isInProduction));

    protected override bool isOffered => given.phase == GamePhaseType.Purchase && !units.isEmpty;

    protected override void act() => sc.phases.the<ZUN_PhasePurchase>().cancelProduction(sc, units);
}
