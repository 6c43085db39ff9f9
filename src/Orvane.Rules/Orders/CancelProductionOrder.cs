namespace Orvane.Rules;

/// <summary>What is being built comes back to the shelf.</summary>
public sealed class CancelProductionOrder(OrderedUnits given) : StackOrder(given)
{
    public override QV_UnitStack units => new(given.chosen.toUnit().FindAll(unit => unit.isInProduction));

    protected override bool isOffered => given.phase == GamePhaseType.Purchase && !units.isEmpty;

    protected override void act() => sc.phases.the<ZUN_PhasePurchase>().cancelProduction(sc, units);
}
