namespace Orvane.Rules;

/// <summary>Hides a stack, or uncovers it. Uncovering a stack attacks the visible enemies in the region. If
/// there are none, it takes the region.</summary>
public sealed class CamouflageOrder(OrderedUnits given) : StackOrder(given)
{
    protected override bool isOffered =>
        region != null
        && given.phase != GamePhaseType.Purchase
        && (given.moves(DomainType.Land) || given.moves(DomainType.Sea))
        && given.isWhole
        && units.hasCamouflage()
        && region.allowsStackToHide(units);

    public override bool isUndo => units.isHidden();

    public override string? refusal
    {
        get
        {
            if (!units.isHidden())
                return region!.isInBattle ? "Order_InBattle"
                    : region.modificatorWith(ModificatorEffectType.JustConquered).count > 0 ? "Order_JustRevealed"
                    : null;
            if (!hasVisibleEnemies)
                return null;
            if (region!.domain == DomainType.Land && !units.hasLeader(false) && !units.canAttackWithoutLeader())
                return "Movement_Stack_Leader_Needed";
            return units.withCategory(UnitCategoryType.Combat).isEmpty || !units.canAttackOn(enemies.mainMoveDomain, units.mainMoveDomain)
                ? "Movement_No_Unit_Can_Fight"
                : null;
        }
    }

    QV_UnitStack enemies => region!.defendersAgainst(side);
    bool hasVisibleEnemies => enemies is { isEmpty: false } there && !there.isHidden();

    protected override void act()
    {
        if (!units.isHidden())
        {
            units.setHidden(true);
            return;
        }
        bool attacks = hasVisibleEnemies;
        units.setHidden(false);
        if (attacks)
        {
            sc.regions.startBattle(region, units);
            return;
        }
        if (region!.nationSide != side)
            sc.changeNationality(region, side);
        region.addModificator(
            new(
                ModificatorEffectType.JustConquered,
                ModificatorType.Alteration,
                ModificatorDurationType.EndOfTurn,
                "Region conquered by revealing a hidden unit, impossible to hide there during this turn",
                0d,
                isInternal: true
            )
        );
    }
}
