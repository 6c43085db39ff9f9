namespace Orvane.Rules;

/// <summary>An object that can have modifiers: a nation, side, region, structure, unit, stack, connection,
/// phase, victory condition or battle.</summary>
public interface IModificator
{
    void addModificator(Modificator mod);

    /// <summary>Removes the modifiers that the object or card effect with this id has added.</summary>
    void removeModificators(Guid id, bool force);

    void removeModificators(ModificatorEffectType modType, bool force);

    /// <summary>Returns a copy of the object's modifiers. Changing the copy does not change the object.</summary>
    ModificatorList getModificators();
}
