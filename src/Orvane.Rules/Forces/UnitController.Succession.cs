namespace Orvane.Rules;

/// <summary>A dead leader may name a successor, who takes his place with those who stood beside him.</summary>
public partial class UnitController
{
    public void manageDeadLeaders(ScenarioController? sc, QV_UnitStack? stack, QV_Region? region, QV_Structure? structure)
    {
        foreach (var unit in stack?.toUnit() ?? []) manageDeadLeader(sc, unit, region, structure);
    }

    /// <summary>To be called before the dead are removed: only then can it be seen where the leader stood.</summary>
    public void manageDeadLeader(ScenarioController? sController, QV_Unit? leader, QV_Region? region, QV_Structure? structure)
    {
        if (sController is null || leader is not { isLeader: true, isDead: true, convertInto: { } successor }) return;
        if (successor.poolStatus == UnitStatusType.On_Map || region is null && structure is null) return;

        var slot = region?.anchors.anchorUnit(leader, true);
        var group = slot is not null ? slot.stacks.toStack()
            : structure?.contains(leader) == true ? structure.stacks.withMainMoveDomain(leader.mainMoveDomain)
            : null;

        successor.fillMaxSteps();
        bool isHere = group?.withoutDead() is { isEmpty: false } comrades
            && (leader.insideTransport ? boards(successor, leader, comrades) : stepsIn(successor, slot, structure));
        if (isHere || schedule(sController, successor, sController.nationSides.sideFor(leader.nation)))
            sController.table.tell(new LeaderReplaced(leader, successor, asReinforcement: !isHere));
        removeDeadLeaderFromTransporter(leader);
    }

    static bool stepsIn(QV_Unit successor, RegionAnchorUnit? slot, QV_Structure? structure)
    {
        if (slot is null) return structure!.addUnit(successor);
        slot.addUnit(successor);
        return true;
    }

    // The dead leader makes room first: a full ship would refuse his successor, who would then never come.
    bool boards(QV_Unit successor, QV_Unit leader, QV_UnitStack comrades)
    {
        var last = leader.lastTransporter;
        removeDeadLeaderFromTransporter(leader);
        return last is { isDead: false } && last.addTransportedUnit(successor)
            || comrades.getTransporter(successor)?.addTransportedUnit(successor) == true;
    }

    /// <summary>He arrives next turn: in the capital while the side holds it, else with its biggest stack.</summary>
    static bool schedule(ScenarioController sController, QV_Unit leader, QV_NationSide? side)
    {
        if (side is null || !leader.isLeader || !side.contains(leader.nation)) return false;

        var units = new QV_UnitStack(leader);
        int turn = sController.currentTurn + 1;
        var capital = leader.nation?.capital;
        Reinforcement reinforcement;
        if (capital is null || !side.Equals(capital.nationSide))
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

    public void removeDeadLeaderFromTransporter(QV_Unit? leader)
    {
        if (leader is not { isLeader: true, insideTransport: true, lastTransporter: { } transporter }) return;
        transporter.removeTransportedUnit(leader);
        leader.updatePoolStatus();
    }
}
