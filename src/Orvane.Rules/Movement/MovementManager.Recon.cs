using static Orvane.Rules.MovementManager.EndMovementStateType;

namespace Orvane.Rules;

public partial class MovementManager
{
    /// <summary>Lets arriving units search for hidden enemies. If they find any, the arrival may become a battle.</summary>
    void reconTest(QV_Region region)
    {
        if (!region.hasHiddenEnemyUnit(side))
            return;
        var scouts = new QV_UnitStack(movingStack);
        foreach (var failed in region.modificatorWith(ModificatorEffectType.ReconTestDone))
            scouts.removeAll(unit => failed.refIds?.Contains(unit.id) == true);
        if (scouts.isEmpty)
            return;

        tellLeg();
        var tested = look(scouts, region, out bool success);
        string text = L.str(
            success ? "Movement_Aerial_Successful_Recon" : "Movement_Aerial_Failed_Recon",
            L.str(side?.name),
            L.str(region.name)
        );
        if (success)
            spot(region, text);
        else
        {
            region.addModificator(
                new Modificator(
                    ModificatorEffectType.ReconTestDone,
                    ModificatorType.Alteration,
                    ModificatorDurationType.NextPhase,
                    "Units that have performed a recon test in this regions",
                    0,
                    sc.phases.currentPhaseType,
                    true
                )
                {
                    refIds = tested.toGuid(),
                }
            );
            sc.table.tell(new StackReconnoitred(new(movingStack), region, new(), text));
        }
    }

    /// <summary>Searches for hidden enemies, and returns the units that took part. On land the whole stack makes one test. At sea and in
    /// the air each unit makes its own, until one succeeds.</summary>
    QV_UnitStack look(QV_UnitStack scouts, QV_Region region, out bool success)
    {
        success = false;
        if (moveDomain is not (DomainType.Sea or DomainType.Air))
        {
            success = BattleController.reconTest(scouts, side, region);
            return scouts;
        }
        var tested = new QV_UnitStack();
        foreach (var scout in scouts)
        {
            tested.addUnit(scout);
            success = BattleController.reconTest(new(scout), side, region);
            if (success)
                break;
        }
        return tested;
    }

    void spot(QV_Region region, string text)
    {
        var spotted = region.unitsEnemy(side, false);
        var hidden = spotted.withHidden();
        spotted.setHidden(false);
        sc.table.tell(new StackReconnoitred(new(movingStack), region, hidden, text));

        if (meetsEnemy(region))
            ending = Battle;
        else if (ending is not (Fusion or LoadInUnit or LoadInStructure))
            ending = None;
    }

    /// <summary>Whether the stack has to fight in the region, now that both sides see each other.</summary>
    bool meetsEnemy(QV_Region region) =>
        regionStateMove(region, new MovementUnitView(movingStack, movingStack.mainMoveDomain), movingStack)
        == RegionState.MoveSelectedBattle;
}
