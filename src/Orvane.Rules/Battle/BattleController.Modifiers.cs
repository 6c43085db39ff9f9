namespace Orvane.Rules;

// Modifiers of the battle as a whole, and of either side. What is placed for a side goes to its combat units as well.
public partial class BattleController
{
    ModificatorList? globalModificators,
        attackerModList,
        defenderModList;

    /// A side's own list; may be none. The defender's for any role but the attacker's.
    public ModificatorList? bonusList(BattleRole role) => role == BattleRole.Attacker ? attackerModList : defenderModList;

    public void addModificator(Modificator mod) => (globalModificators ??= new()).add(mod);

    public void addModificator(Modificator mod, BattleRole role)
    {
        if (role is BattleRole.None or BattleRole.Both)
            return;
        addSideModificator(mod, role);
        combatUnits(role).addModificator(mod);
    }

    /// For the side alone: its units get no copy.
    public void addSideModificator(Modificator mod, BattleRole role)
    {
        if (role is BattleRole.None or BattleRole.Both)
            return;
        (role == BattleRole.Attacker ? attackerModList ??= new() : defenderModList ??= new()).add(mod);
    }

    public void removeModificator(Modificator mod, bool force)
    {
        globalModificators?.remove(mod, force);
        attackerModList?.remove(mod, force);
        defenderModList?.remove(mod, force);
    }

    /// All that a card or its side has brought into this battle, the copies on the units too.
    public void removeModificators(Guid id, bool force)
    {
        globalModificators?.remove(id, force);
        attackerModList?.remove(id, force);
        defenderModList?.remove(id, force);
        foreach (var role in bothRoles)
            engaged(role).removeModificators(id, force);
    }

    public void removeModificators(Guid id, BattleRole role, bool force)
    {
        if (role is BattleRole.Attacker or BattleRole.Defender)
            bonusList(role)?.remove(id, force);
    }

    public void removeModificators(ModificatorEffectType effect, bool force)
    {
        globalModificators?.remove(effect, force);
        attackerModList?.remove(effect, force);
        defenderModList?.remove(effect, force);
    }

    public void replaceModificator(Modificator oldMod, Modificator newMod, BattleRole role)
    {
        if (role is BattleRole.Attacker or BattleRole.Defender)
            bonusList(role)?.replace(oldMod, newMod);
    }

    public ModificatorList getModificators() => new(globalModificators);

    /// The side's list itself, or a new one when nothing has been placed for it.
    public ModificatorList getModificators(BattleRole role) =>
        role is BattleRole.Attacker or BattleRole.Defender ? bonusList(role) ?? new() : new();

    bool hasGlobal(ModificatorEffectType effect) => globalModificators?.hasEffect(effect) == true;

    bool holds(BattleRole role, ModificatorEffectType effect) =>
        role is BattleRole.Attacker or BattleRole.Defender && bonusList(role)?.hasEffect(effect) == true;

    /// Takes over what cards have placed on the battle phase for the battle to come.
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
