using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// Handles cards that make units fire at their own side, and units that cannot be hit.
public partial class BattleController
{
    /// <summary>The units that fire at their own side this round, with the card effect that makes them do so.</summary>
    readonly Dictionary<QV_Unit, Guid> friendlyFires = [];

    public void updateFriendlyFires()
    {
        friendlyFires.Clear();
        foreach (var role in bothRoles)
            setFriendlyFires(role);
    }

    // Each card affects one unit. Cards that find no unit wait for the next round.
    void setFriendlyFires(BattleRole role)
    {
        if (!holds(role, BattleFriendlyFire))
            return;
        var candidates = fit(role);
        foreach (var effectId in getModificators(role).withEffect(BattleFriendlyFire).Select(mod => mod.originObjectId))
        {
            if (candidates.isEmpty)
                return;
            var unit = candidates.removeAt(SystemUtil.randomRange(0, candidates.count - 1));
            if (effectId != Guid.Empty)
                friendlyFires[unit!] = effectId;
        }
    }

    /// <summary>The card effect that makes the unit fire at its own side; the empty Guid when it fires at the enemy.</summary>
    public Guid getFriendlyFireEffectId(QV_Unit? unit) => unit == null ? Guid.Empty : friendlyFires.GetValueOrDefault(unit);

    /// <summary>The card effect that makes the firing unit fire at its own side. The empty Guid when it fires at the enemy, as it always
    /// does in a pursuit.</summary>
    public Guid currentFriendlyFireEffectId() =>
        currentBattlePhase == BattlePhaseType.Pursuit ? Guid.Empty : getFriendlyFireEffectId(currentAttackingUnit());

    public bool currentIsFriendlyFire() => currentFriendlyFireEffectId() != Guid.Empty;

    /// <summary>Ends the effect of the card that makes the current unit fire at its own side, because it lasts for one shot only.</summary>
    public void removeCurrentFriendlyFire()
    {
        if (currentAttackingUnit() is { } unit && friendlyFires.Remove(unit, out var effectId))
            removeModificators(effectId, force: true);
    }

    /// <summary>Determines before each round which units fight and which cannot be hit. Units that came late
    /// fight from the second round on.</summary>
    public void updateIgnoredUnits()
    {
        if (round == 2)
            foreach (var role in bothRoles)
            foreach (var unit in this[role].units)
                admitLatecomer(unit);
        updateCombatUnits(currentBattlePhase == BattlePhaseType.Pursuit);
        foreach (var role in bothRoles)
            protectHidden(role);
    }

    /// <summary>Removes the modifiers that keep a unit out of the first round. This is also necessary for units whose battle ended before
    /// the second round.</summary>
    public static void admitLatecomer(QV_Unit unit)
    {
        if (!unit.hasModificatorEffect(UnitIgnoredForBattleFirstTurn))
            return;
        foreach (var mark in unit.withModificatorEffect(UnitIgnoredForBattleFirstTurn))
            unit.removeModificators(mark.originObjectId, force: true);
    }

    void protectHidden(BattleRole role)
    {
        bool submarinesFound = domain == DomainType.Sea && this[otherSide(role)].combatUnits.hasAntiSubmarine();
        foreach (var unit in this[role].units)
            if (unit.isSubmarine && !submarinesFound || unit.keepCamouflageOnAttack && unit.hidden)
                unit.setNoHit(true, GamePhaseType.Battle, removable: false);
    }
}
