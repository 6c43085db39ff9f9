namespace Orvane.Rules;

// Modifiers that card effects place on a phase, for example to skip it, to delay reinforcements or to show a message.
public abstract partial class QV_Phase
{
    public ModificatorList? modificators { get; private set; }

    public virtual void addModificator(Modificator mod) => (modificators ??= new()).add(mod);

    public virtual void removeModificators(Guid id, bool force) => modificators?.remove(id, force);

    public virtual void removeModificators(ModificatorEffectType modType, bool force) => modificators?.remove(modType, force);

    public virtual ModificatorList getModificators() => new(modificators);

    /// <summary>Marks the messages of these card effects as being on the screen. The phase keeps them until the player has read them, so
    /// that a war that is loaded meanwhile shows them again.</summary>
    public void markAsShown(IEnumerable<CardEffect> effects)
    {
        foreach (var effect in effects)
        foreach (var mark in getModificators().withEffect(ModificatorEffectType.PhaseDisplayMessage))
            if (mark.originObjectId == effect.id)
                modificators!.replace(mark, mark with { value = 1 });
    }

    /// <summary>Removes the modifiers of these card effects, for example when the player has read their messages.</summary>
    public void removeModificatorsFromEffects(IEnumerable<CardEffect>? effects, bool force)
    {
        foreach (var effect in effects ?? [])
            modificators?.removeWithOrigin(effect.id, force);
    }
}
