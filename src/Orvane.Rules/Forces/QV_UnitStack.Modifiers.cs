namespace Orvane.Rules;

/// <summary>The modifiers of a stack. A modifier that is added to the stack, or removed from it, is also added to or removed from each of
/// its units.</summary>
public partial class QV_UnitStack : IModificator
{
    ModificatorList? ownModificators;

    public void addModificator(Modificator modif)
    {
        modificatorList(false).add(modif);
        foreach (var unit in all)
            unit.addModificator(modif);
    }

    public void removeModificators(Guid id, bool force)
    {
        ownModificators?.remove(id, force);
        foreach (var unit in all)
            unit.removeModificators(id, force);
    }

    public void removeModificators(ModificatorEffectType type, bool force)
    {
        ownModificators?.remove(type, force);
        foreach (var unit in all)
            unit.removeModificators(type, force);
    }

    public void removeModificators(GamePhaseType phase, bool force)
    {
        ownModificators?.remove(phase, force);
        foreach (var unit in all)
            unit.removeModificators(phase, force);
    }

    public ModificatorList getModificators() => new(ownModificators);

    /// <summary>Returns the stack's own list of modifiers, not a copy. With `recursive`, returns a new list, which also contains the
    /// modifiers of the units.</summary>
    public ModificatorList modificatorList(bool recursive)
    {
        if (!recursive)
            return ownModificators ??= new();
        var everything = getModificators();
        foreach (var unit in all)
            everything.add(unit.modificatorList);
        return everything;
    }

    public int modificatorCount(bool recursive)
    {
        int number = ownModificators?.count ?? 0;
        if (recursive)
            foreach (var unit in all)
                number += unit.modificatorCount;
        return number;
    }
}
