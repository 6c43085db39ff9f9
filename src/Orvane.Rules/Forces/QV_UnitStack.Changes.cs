namespace Orvane.Rules;

public partial class QV_UnitStack
{
    public void setPoolStatus(UnitStatusType status)
    {
        foreach (var unit in all)
            unit.poolStatus = status;
    }

    public void setInProduction(bool state)
    {
        foreach (var unit in all)
            unit.isInProduction = state;
    }

    public void setHidden(bool value)
    {
        foreach (var unit in all)
            unit.hidden = value;
    }

    public void setAltered()
    {
        foreach (var unit in all)
            unit.setAltered();
    }

    public void resetShoots()
    {
        foreach (var unit in all)
            unit.resetShoot();
    }

    /// <summary>Ends the panic of the units and of all units aboard.</summary>
    public void resetPanics()
    {
        foreach (var unit in all)
        {
            unit.isInPanic = false;
            unit.transportedUnits?.resetPanics();
        }
    }

    /// <summary>Removes dead units from the stack. Those that can be bought again return to the force pool. All are reset to full strength,
    /// ready for later use.</summary>
    public void removeDeadUnits()
    {
        for (int i = count - 1; i >= 0; i--)
        {
            var unit = units[i];
            if (!unit.isDead)
                continue;
            units.RemoveAt(i);
            unit.updatePoolStatus();
            unit.reset();
        }
    }

    /// <summary>What the side gains for dead units of other sides in the stack, minus what it loses for its own dead units.</summary>
    public UnitEliminationGains getEliminationGains(QV_NationSide? side)
    {
        if (side == null)
            return new();
        var gains = new UnitEliminationGains(side, new BasicResources());
        foreach (var unit in all)
        {
            if (!unit.isDead)
                continue;
            if (side.contains(unit.nation))
                gains.add(new(side, new BasicResources(-unit.onKilledGoldLoss, -unit.onKilledVPLoss)));
            else
                unit.killerSideGains?.ForEach(gain => gains.add(gain));
        }
        return gains;
    }
}
