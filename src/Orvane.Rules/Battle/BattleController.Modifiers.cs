namespace Orvane.Rules;

// Modifiers of the battle as a whole, and of each side. Those of a side are also copied to its combat units.
public partial class BattleController
{
    ModificatorList? globalModificators;

    public void addModificator(Modificator mod) => (globalModificators ??= new()).add(mod);

    public void addModificator(Modificator mod, BattleRole role)
    {
        addSideModificator(mod, role);
        this[role].combatUnits.addModificator(mod);
    }

    /// <summary>Adds the modifier to the side only; its units get no copy.</summary>
    public void addSideModificator(Modificator mod, BattleRole role)
    {
        (this[role].modifiers ??= new()).add(mod);
    }

    /// <summary>Removes all modifiers with this origin, such as a card effect, from the battle, from both sides and from their
    /// units.</summary>
    public void removeModificators(Guid id, bool force)
    {
        globalModificators?.remove(id, force);
        attacker.modifiers?.remove(id, force);
        defender.modifiers?.remove(id, force);
        foreach (var role in bothRoles)
            this[role].units.removeModificators(id, force);
    }

    public void removeModificators(Guid id, BattleRole role, bool force)
    {
        this[role].modifiers?.remove(id, force);
    }

    public void removeModificators(ModificatorEffectType effect, bool force)
    {
        globalModificators?.remove(effect, force);
        attacker.modifiers?.remove(effect, force);
        defender.modifiers?.remove(effect, force);
    }

    public ModificatorList getModificators() => new(globalModificators);

    /// <summary>Returns the modifiers of the side. This is the side's own list, or a new one if the side has none.</summary>
    public ModificatorList getModificators(BattleRole role) => this[role].modifiers ?? new();

    bool hasGlobal(ModificatorEffectType effect) => globalModificators?.hasEffect(effect) == true;

    bool holds(BattleRole role, ModificatorEffectType effect) => this[role].modifiers?.hasEffect(effect) == true;

    /// <summary>Adds to this battle the modifiers that cards have placed on the battle phase for the next battle.</summary>
    public void updateModificators(ModificatorList? ofPhase)
    {
        foreach (var mod in ofPhase?.list ?? [])
            if (
                mod.effect is ModificatorEffectType.BattleFirstRoundAttackChange or ModificatorEffectType.BattleForceDices
                && globalModificators?.contains(mod) != true
            )
                addModificator(mod);
        updateForcedDices();
    }
}
