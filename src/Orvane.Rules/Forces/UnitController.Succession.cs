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
        if (group?.withoutDead() is { isEmpty: false } comrades)
        {
            if (!leader.insideTransport)
            {
                bool joined = true;
                if (slot is not null) slot.addUnit(successor);
                else joined = structure!.addUnit(successor);
                if (joined) sController.table.tell(new LeaderReplaced(leader, successor, asReinforcement: false));
                return;
            }
            // The dead leader makes room first: a full ship would refuse his successor, who would then never come.
            var last = leader.lastTransporter;
            removeDeadLeaderFromTransporter(leader);
            if (last is { isDead: false } && last.addTransportedUnit(successor)
                || comrades.getTransporter(successor)?.addTransportedUnit(successor) == true)
            {
                sController.table.tell(new LeaderReplaced(leader, successor, asReinforcement: false));
                return;
            }
        }
        if (schedule(sController, sController.nationSides.sideFor(leader.nation), successor))
            sController.table.tell(new LeaderReplaced(leader, successor, asReinforcement: true));
        removeDeadLeaderFromTransporter(leader);
    }

    static bool schedule(ScenarioController? sController, QV_NationSide? side, QV_Unit? leader)
    {
        if (sController is null || side is null || leader is not { isLeader: true } || !side.contains(leader.nation)) return false;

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
