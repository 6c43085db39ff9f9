namespace Orvane.Rules;

public partial class BattleController
{
    readonly ModificatorList appliedSideModificators = new();

    /// Turns what cards have left on the two sides into modifiers of their units. Each counts once in a battle, and lasts
    /// to its end.
    public void updateSideModificators()
    {
        foreach (var role in bothRoles)
            applySideModificators(role);
    }

    void applySideModificators(BattleRole role)
    {
        if (this[role].nationSide?.getModificators() is not { count: > 0 } ofSide)
            return;

        bool attacks = role == BattleRole.Attacker;
        List<Modificator> news =
        [
            .. ofSide.list.Where(mod =>
                !appliedSideModificators.contains(mod) && (mod.refIds == null || region != null && mod.refIds.Contains(region.id))
            ),
        ];

        foreach (var effect in attacks ? LocalTypes.sideAttackModificatorsAttacker : LocalTypes.sideAttackModificatorsDefender)
        foreach (var mod in news.Where(mod => mod.effect == effect))
            apply(
                mod,
                Modificator.getUnitEffectForCombatDomain(domain),
                this[role].combatUnits.withCombatDomain(Modificator.getDomainForEffect(effect))
            );

        foreach (var effect in attacks ? LocalTypes.sideMoraleModificatorsAttacker : LocalTypes.sideMoraleModificatorsDefender)
        foreach (var mod in news.Where(mod => mod.effect == effect))
            apply(mod, ModificatorEffectType.MoralModifier, this[role].combatUnits);

        foreach (var mod in news.Where(mod => mod.effect == ModificatorEffectType.VirtualArtilleryUnits))
        {
            addModificator(forBattle(mod, mod.effect), role);
            appliedSideModificators.add(mod);
        }
    }

    void apply(Modificator ofSide, ModificatorEffectType effect, QV_UnitStack units)
    {
        var ofUnit = forBattle(ofSide, effect);
        foreach (var unit in units)
            unit.addModificator(ofUnit);
        appliedSideModificators.add(ofSide);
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
