namespace Orvane.Rules;

// Modifiers of the battle as a whole, and of either side. What is placed for a side goes to its combat units as well.
public partial class BattleController
{
    ModificatorList? globalModificators;

    public void addModificator(Modificator mod) => (globalModificators ??= new()).add(mod);

    public void addModificator(Modificator mod, BattleRole role)
    {
        addSideModificator(mod, role);
        this[role].combatUnits.addModificator(mod);
    }

    /// <summary>For the side alone: its units get no copy.</summary>
    public void addSideModificator(Modificator mod, BattleRole role)
    {
        (this[role].modifiers ??= new()).add(mod);
    }

    /// <summary>All that a card or its side has brought into this battle, the copies on the units too.</summary>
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

    /// <summary>The side's list itself, or a new one when nothing has been placed for it.</summary>
    public ModificatorList getModificators(BattleRole role) => this[role].modifiers ?? new();

    bool hasGlobal(ModificatorEffectType effect) => globalModificators?.hasEffect(effect) == true;

    bool holds(BattleRole role, ModificatorEffectType effect) => this[role].modifiers?.hasEffect(effect) == true;

    /// <summary>Takes over what cards have placed on the battle phase for the battle to come.</summary>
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
