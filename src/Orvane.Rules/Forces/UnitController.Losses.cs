namespace Orvane.Rules;

/// <summary>Every hit and every death of a unit must go through these methods, so that each is recorded and reported once.</summary>
public partial class UnitController
{
    static GamePhaseType phaseNow => GM.currentPhase?.type ?? GamePhaseType.None;

    public void hitUnit(QV_Unit? unit, UnitDamageCause cause, Guid contextEntityId, int count)
    {
        if (unit == null)
            return;
        bool wasAlive = !unit.isDead;
        var load = cargoInDanger(unit);
        unit.takeHit(count);

        GM.sc.statistics.addHitUnit(
            GM.sc.currentTurn,
            GM.currentPlayer,
            new UnitDamageInfo(unit, phaseNow, cause, contextEntityId, count, unit.isDead)
        );
        GM.sc.table.tell(new UnitHit(unit, count, cause));
        if (wasAlive && unit.isDead)
            manageDeath(unit, load, cause, contextEntityId);
    }

    public void killUnit(QV_Unit? unit, UnitDamageCause cause, Guid contextEntityId)
    {
        if (unit == null || unit.isDead)
            return;
        var load = cargoInDanger(unit);
        unit.setDead(true);
        manageDeath(unit, load, cause, contextEntityId);
    }

    // Uses a copy, because dead units leave their structure or ship, and `unitStack` may be the list of the units in it.
    public void killStack(QV_UnitStack? unitStack, UnitDamageCause cause, Guid contextEntityId)
    {
        foreach (var unit in unitStack?.toUnit() ?? [])
            killUnit(unit, cause, contextEntityId);
    }

    public void manageDeadUnit(QV_Unit? unit, UnitDamageCause cause, Guid contextEntityId)
    {
        if (unit == null)
            return;
        GM.sc.table.tell(new UnitKilled(unit, cause, placeOfLoss(unit, cause, contextEntityId)));
        GM.sc.statistics.addDeadUnit(GM.sc.currentTurn, GM.currentPlayer, new UnitDeathInfo(unit, phaseNow, cause, contextEntityId));
    }

    static QV_Region? placeOfLoss(QV_Unit unit, UnitDamageCause cause, Guid context) =>
        cause switch
        {
            UnitDamageCause.LackOfSupply
            or UnitDamageCause.Overrun
            or UnitDamageCause.CannotMoveToOrigin
            or UnitDamageCause.CannotRetreat => GM.regions[context],
            UnitDamageCause.StructureOwnerChange => GM.regions.withStructure(GM.structures[context]),
            // A unit that has died in a town is no longer inside, so its last town is used.
            UnitDamageCause.DisbandPenalty => GM.regions.regionWith(unit, true, true) ?? GM.regions.withStructure(unit.lastStructure),
            _ => null,
        };

    void manageDeath(QV_Unit unit, Cargo? cargo, UnitDamageCause cause, Guid contextEntityId)
    {
        manageDeadUnit(unit, cause, contextEntityId);
        if (cargo is { } aboard)
            killStack(aboard.leave(cause), cause, contextEntityId);
    }

    /// <summary>The units aboard a transporter, and the place where they remain if it dies. Must be created before its death, because
    /// the place is unknown afterwards.</summary>
    readonly record struct Cargo(QV_UnitStack units, QV_Region? region, QV_Structure? structure)
    {
        /// <summary>Puts the units into the place where their transporter was. Returns those that cannot stay there.</summary>
        public QV_UnitStack leave(UnitDamageCause cause)
        {
            units.removeFromHost();

            // If the transporter was overrun, could not retreat or was lost with its structure, its side no longer holds the place. So the
            // units aboard die too.
            if (
                cause
                is UnitDamageCause.Overrun
                    or UnitDamageCause.CannotRetreat
                    or UnitDamageCause.SiegeSurrender
                    or UnitDamageCause.StructureOwnerChange
            )
                return units;

            var outside = structure == null ? units : structure.addStack(units);
            if (region == null || outside == null)
                return outside ?? new();
            var lost = region.rejected(outside) ?? new();
            var saved = outside.without(lost);
            if (!saved.isEmpty)
                region.placeStack(saved);
            return lost;
        }
    }

    /// <summary>Sets down the units aboard in the place of their transporter. Returns those that cannot stay there: they are nowhere now,
    /// and the caller must deal with them.</summary>
    public static QV_UnitStack unload(QV_Unit transporter) => cargoInDanger(transporter)?.leave(UnitDamageCause.Card) ?? new();

    static Cargo? cargoInDanger(QV_Unit unit)
    {
        if (unit.isDead || unit.transportedUnits is not { isEmpty: false } load)
            return null;
        var structure = unit.insideStructure ? unit.lastStructure : null;
        return new(
            new(load),
            structure == null ? GM.regions.regionWith(unit, false, true) : GM.regions.withStructure(structure),
            structure
        );
    }

    /// <summary>Distributes single hits among the living combat units. No unit is hit again before all others have been hit. Returns one
    /// record for each unit that was hit, or null if there was nothing to distribute.</summary>
    public List<CardUnitDamage>? distributeHits(
        QV_UnitStack? unitStack,
        UnitDamageCause cause,
        Guid contextEntityId,
        int hits,
        LossDistribution rule
    )
    {
        if (hits < 1 || rule == LossDistribution.None || unitStack == null || unitStack.isEmpty)
            return null;

        List<CardUnitDamage> damages = [];
        var pool = new QV_UnitStack();
        for (; hits > 0 && !unitStack.isDead(); hits--)
        {
            if (pool.isEmpty)
            {
                pool = unitStack.withCategory(UnitCategoryType.Combat).withoutDead().shuffled();
                if (rule == LossDistribution.LowestMorale)
                    pool = pool.sortByMoral(true);
            }
            if (pool.removeAt(0) is not { } unit)
                break;
            hitUnit(unit, cause, contextEntityId, 1);

            int known = damages.FindIndex(damage => damage.unit.id == unit.id);
            if (known < 0)
                damages.Add(new(contextEntityId, unit, 1));
            else
                damages[known] = damages[known] with { damages = damages[known].damages + 1 };
        }
        return damages;
    }

    /// <summary>Hits combat units until `toKill` of them are dead.</summary>
    public void eliminateCombatUnits(
        QV_UnitStack? unitStack,
        UnitDamageCause cause,
        Guid contextEntityId,
        int toKill,
        LossDistribution rule
    )
    {
        if (toKill < 1 || rule == LossDistribution.None || unitStack == null)
            return;
        var living = unitStack.withCategory(UnitCategoryType.Combat).withoutDead();
        int survivors = living.count - toKill;
        if (survivors <= 0)
            killStack(living, cause, contextEntityId);
        else
            while (living.count > survivors)
            {
                distributeHits(living, cause, contextEntityId, 1, rule);
                living = living.withoutDead();
            }
    }
}
