namespace Orvane.Rules;

/// <summary>Orders helicopters to return to their base after the battles, or cancels that order. Without the order they may stay in the
/// field.</summary>
public sealed class HelicopterOrder(OrderedUnits given) : StackOrder(given)
{
    public override QV_UnitStack units => given.chosen.isEmpty ? given.stack : given.chosen;

    protected override bool isOffered =>
        given.phase is GamePhaseType.AerialMovement or GamePhaseType.AerialDefenseMovement
        && region?.domain == DomainType.Land
        && units.mainMoveDomain == DomainType.Air
        && units.All(unit => unit.isHelicopter);

    public override bool isUndo => units.All(isOrdered);

    public override string? refusal => !isUndo && units.Any(isOrdered) ? "Order_Mixed" : null;

    static bool isOrdered(QV_Unit unit) => unit.hasModificatorEffect(ModificatorEffectType.ForceReturnToBase);

    protected override void act()
    {
        if (isUndo)
            units.removeModificators(ModificatorEffectType.ForceReturnToBase, force: true);
        else
            units.addModificator(
                new(
                    ModificatorEffectType.ForceReturnToBase,
                    ModificatorType.Alteration,
                    ModificatorDurationType.Permanent,
                    "Force Helicopter to return to base",
                    0d,
                    isInternal: true
                )
                {
                    removable = false,
                }
            );
    }
}
