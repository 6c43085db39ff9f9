namespace Orvane.Rules;

/// <summary>A dead leader may name a successor, who takes his place with those who stood beside him.</summary>
public partial class UnitController
{
    public void manageDeadLeaders(ScenarioController? sc, QV_UnitStack? stack, QV_Region? region, QV_Structure? structure)
    {
        foreach (var unit in stack?.toUnit() ?? [])
            manageDeadLeader(sc, unit, region, structure);
    }

    /// <summary>The side has lost the place, and all who could not leave it, whoever is aboard among them. Successors are called when the
    /// last has fallen: one who came earlier would find himself alone there.</summary>
    public void loseWithPlace(ScenarioController sc, QV_UnitStack stack, UnitDamageCause cause, QV_Region? region, QV_Structure? structure)
    {
        var everybody = new QV_UnitStack(stack).addUnit(stack.transportedUnits());
        killStack(stack, cause, structure?.id ?? region!.id);
        manageDeadLeaders(sc, everybody, region, structure);
    }

    /// <summary>To be called before the dead are removed: only then can it be seen where the leader stood.</summary>
    public void manageDeadLeader(ScenarioController? sController, QV_Unit? leader, QV_Region? region, QV_Structure? structure)
    {
        if (sController == null || leader is not { isLeader: true, isDead: true, convertInto: { } successor })
            return;
        if (successor.poolStatus == UnitStatusType.On_Map || region == null && structure == null)
            return;

        // Whoever dies behind walls or aboard has left them by now: only a slot still lists the dead.
        var slot = region?.anchors.anchorUnit(leader, false);
        successor.fillMaxSteps();
        bool isHere = slot?.stacks.toStack().withoutDead() is { isEmpty: false };
        if (isHere)
        {
            sController.phases.the<ZUN_PhasePurchase>().withdraw(sController, new(successor));
            slot!.addUnit(successor);
        }
        if (isHere || schedule(sController, successor, sController.nationSides.sideFor(leader.nation)))
            sController.table.tell(new LeaderReplaced(leader, successor, asReinforcement: !isHere));
    }

    /// <summary>He arrives next turn: in the capital while the side holds it, else with its biggest stack.</summary>
    static bool schedule(ScenarioController sController, QV_Unit leader, QV_NationSide? side)
    {
        if (side == null || !leader.isLeader || !side.contains(leader.nation))
            return false;

        var units = new QV_UnitStack(leader);
        int turn = sController.currentTurn + 1;
        var capital = leader.nation?.capital;
        Reinforcement reinforcement;
        if (capital == null || !side.Equals(capital.nationSide))
        {
            reinforcement = new(side, units, new QV_RegionList(), turn, null, false, false);
            reinforcement.setDestinationType(ReinforcementDestination.OnBiggestStack);
        }
        else if (capital.structure is { } structure && side.contains(structure.nation))
            reinforcement = new(side, units, new QV_StructureList(structure), turn, null, false, false);
        else
            reinforcement = new(side, units, new QV_RegionList(capital), turn, null, false, false);

        sController.phases.the<ZUN_PhaseReinforcement>().addReinforcement(reinforcement);
        return true;
    }
}
