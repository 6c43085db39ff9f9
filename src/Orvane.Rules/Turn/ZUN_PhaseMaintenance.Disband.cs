namespace Orvane.Rules;

public partial class ZUN_PhaseMaintenance
{
    /// <summary>Chooses a unit of an unpaid stack for the penalty, or takes the choice back. Returns
    /// false when neither is possible.</summary>
    public bool disbandUnit(QV_UnitStack stack, QV_Unit unit)
    {
        if (itemFor(stack) is not { paid: false } || !stack.contains(unit))
            return false;
        if (unit.hasModificatorEffect(ModificatorEffectType.Disbanded))
        {
            unit.removeModificators(ModificatorEffectType.Disbanded, false);
            return true;
        }
        if (disbandCount(stack) < 1)
            return false;
        markAsDisband(unit);
        return true;
    }

    static void markAsDisband(QV_Unit unit) =>
        unit.addModificator(
            new Modificator(
                ModificatorEffectType.Disbanded,
                ModificatorType.Malus,
                ModificatorDurationType.NextPhase,
                "Disband",
                0,
                GamePhaseType.Maintenance,
                false
            )
        );

    /// <summary>Chooses units for the player and applies the penalty: all unpaid aircraft and ships, and the
    /// weakest units of unpaid land stacks.</summary>
    public void autoDisband(ScenarioController sc, DomainType domain)
    {
        foreach (var item in lists(domain).SelectMany(list => list.toList))
        {
            if (item.paid || item.disbanded)
                continue;
            foreach (var unit in item.domain == DomainType.Land ? item.unitsToDisband() : item.stack)
                markAsDisband(unit);
        }
        applyDisband(sc, domain);
    }

    /// <summary>Applies the penalty to all chosen units: land units lose a strength point, ships and aircraft cannot move.</summary>
    public void applyDisband(ScenarioController sc, DomainType domain)
    {
        foreach (var item in lists(domain).SelectMany(list => list.toList))
        foreach (var unit in item.stack.unitsWithModificator(ModificatorEffectType.Disbanded))
        {
            unit.removeModificators(ModificatorEffectType.Disbanded, false);
            if (item.domain == DomainType.Land)
                disbandPenaltyLand(sc, unit);
            else
                disbandPenaltySeaAir(unit);
            item.disbanded = true;
        }
    }

    static void disbandPenaltyLand(ScenarioController sc, QV_Unit unit) =>
        sc.units.hitUnit(unit, UnitDamageCause.DisbandPenalty, Guid.Empty, 1);

    // The penalty lasts until the side's next maintenance phase.
    static void disbandPenaltySeaAir(QV_Unit unit) =>
        unit.addModificator(
            new Modificator(
                ModificatorEffectType.LockMoveModifier,
                ModificatorType.Malus,
                ModificatorDurationType.Permanent,
                "Disband Penalty",
                1,
                GamePhaseType.Maintenance,
                true
            )
        );

    static void removeDisbandPenalty(ScenarioController sc)
    {
        foreach (var unit in sc.units.withSide(sc.players.current!.nationSide) ?? [])
        {
            var locks = unit.withModificatorEffect(ModificatorEffectType.LockMoveModifier).withGamePhase(GamePhaseType.Maintenance);
            if (locks.count > 0)
                unit.removeModificators(locks, true);
        }
    }
}
