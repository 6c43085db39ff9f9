namespace Orvane.Rules;

/// Carries modifiers: nations, sides, regions, structures, units, stacks, connections, phases, conditions, battles.
public interface IModificator
{
    void addModificator(Modificator mod);

    /// Takes away what the object or card effect with this id has placed.
    void removeModificators(Guid id, bool force);

    void removeModificators(ModificatorEffectType modType, bool force);

    /// A list of one's own: changing it changes nothing here.
    ModificatorList getModificators();
}
