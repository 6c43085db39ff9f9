namespace Orvane.Rules;

public partial class BattleController
{
    // For the id of each modifier of a side: the units that already have a copy of this modifier.
    readonly Dictionary<Guid, HashSet<QV_Unit>> appliedSideModificators = [];

    /// <summary>Gives the units of each side copies of the modifiers that cards have placed on that side. Each unit gets a copy only once,
    /// even if it joins later, and keeps it until the end of the battle.</summary>
    public void updateSideModificators()
    {
        foreach (var role in bothRoles)
        foreach (var side in this[role].allSides)
            applySideModificators(role, side);
    }

    void applySideModificators(BattleRole role, QV_NationSide side)
    {
        if (side.getModificators() is not { count: > 0 } ofSide)
            return;
        var units = this[role].combatUnits.withSide(side)!;

        bool attacks = role == BattleRole.Attacker;
        List<Modificator> ofPlace = [.. ofSide.list.Where(mod => countsIn(region, mod))];

        foreach (var effect in attacks ? LocalTypes.sideAttackModificatorsAttacker : LocalTypes.sideAttackModificatorsDefender)
        foreach (var mod in ofPlace.Where(mod => mod.effect == effect))
            apply(mod, Modificator.getUnitEffectForCombatDomain(domain), units.withCombatDomain(Modificator.getDomainForEffect(effect)));

        foreach (var effect in attacks ? LocalTypes.sideMoraleModificatorsAttacker : LocalTypes.sideMoraleModificatorsDefender)
        foreach (var mod in ofPlace.Where(mod => mod.effect == effect))
            apply(mod, ModificatorEffectType.MoralModifier, units);

        foreach (var mod in ofPlace.Where(mod => mod.effect == ModificatorEffectType.VirtualArtilleryUnits))
            if (appliedSideModificators.TryAdd(mod.id, []))
                addModificator(forBattle(mod, mod.effect), role);
    }

    static bool countsIn(QV_Region? region, Modificator ofSide) =>
        ofSide.refIds == null || region != null && ofSide.refIds.Contains(region.id);

    /// <summary>Counts the artillery units that cards will add to the side when artillery is compared in a battle in this region.</summary>
    internal static int gunsLentTo(QV_NationSide? side, QV_Region region) =>
        side?.getModificators()
            .list.Where(mod => mod.effect == ModificatorEffectType.VirtualArtilleryUnits && countsIn(region, mod))
            .Sum(mod => mod.valueAsInt())
        ?? 0;

    void apply(Modificator ofSide, ModificatorEffectType effect, QV_UnitStack units)
    {
        if (!appliedSideModificators.TryGetValue(ofSide.id, out var reached))
            appliedSideModificators[ofSide.id] = reached = [];
        var ofUnit = forBattle(ofSide, effect);
        foreach (var unit in units)
            if (reached.Add(unit))
                unit.addModificator(ofUnit);
    }

    static Modificator forBattle(Modificator ofSide, ModificatorEffectType effect) =>
        new(
            effect,
            ofSide.type,
            ModificatorDurationType.NextPhase,
            ofSide.description,
            ofSide.valueAsInt(),
            GamePhaseType.Battle,
            ofSide.originObjectId,
            ofSide.isInternal
        )
        {
            removable = false,
        };
}
