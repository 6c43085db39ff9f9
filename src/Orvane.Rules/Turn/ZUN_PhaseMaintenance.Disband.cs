namespace Orvane.Rules;

public partial class ZUN_PhaseMaintenance
{
    /// <summary>The player chooses a unit of an unpaid land stack to give up, or takes the choice back.</summary>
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

    /// <summary>Decides for the player: unpaid aircraft and ships all of them, in an unpaid land stack the weakest.</summary>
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

    /// <summary>Every chosen unit pays the penalty of its domain.</summary>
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

    // Holds until the side's next maintenance.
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
