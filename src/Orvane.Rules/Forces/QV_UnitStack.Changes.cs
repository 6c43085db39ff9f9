namespace Orvane.Rules;

/// <summary>Changes made to every unit at once.</summary>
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

    /// <summary>Calms the units and all that they carry.</summary>
    public void resetPanics()
    {
        foreach (var unit in all)
        {
            unit.isInPanic = false;
            unit.transportedUnits?.resetPanics();
        }
    }

    /// <summary>The dead leave the stack as good as new, for the force pool if they can be bought again.</summary>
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

    /// <summary>What the side gains from the dead here; it loses by its own.</summary>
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
