namespace Orvane.Rules;

/// <summary>Brings in the successors of dead leaders. A successor joins the units of the dead leader, or arrives later.</summary>
public partial class UnitController
{
    public void manageDeadLeaders(ScenarioController? sc, QV_UnitStack? stack, QV_Region? region, QV_Structure? structure)
    {
        foreach (var unit in stack?.toUnit() ?? [])
            manageDeadLeader(sc, unit, region, structure);
    }

    /// <summary>Kills units that could not leave a place which their side has lost, and the units aboard them. Successors of leaders are
    /// brought in only when all are dead, because otherwise they could arrive alone in the lost place.</summary>
    public void loseWithPlace(ScenarioController sc, QV_UnitStack stack, UnitDamageCause cause, QV_Region? region, QV_Structure? structure)
    {
        var everybody = new QV_UnitStack(stack).addUnit(stack.transportedUnits());
        killStack(stack, cause, structure?.id ?? region!.id);
        manageDeadLeaders(sc, everybody, region, structure);
    }

    /// <summary>Brings in the successor of a dead leader. Call this before dead units are removed, because afterwards it
    /// is unknown where the leader was.</summary>
    public void manageDeadLeader(ScenarioController? sController, QV_Unit? leader, QV_Region? region, QV_Structure? structure)
    {
        if (sController == null || leader is not { isLeader: true, isDead: true, convertInto: { } successor })
            return;
        if (successor.poolStatus == UnitStatusType.On_Map || region == null && structure == null)
            return;

        // Search only the slots: a dead leader is still listed there, but has already been removed from any structure or ship.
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

    /// <summary>Schedules the leader to arrive next turn: in the capital if the side holds it, otherwise with the side's biggest
    /// stack.</summary>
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
