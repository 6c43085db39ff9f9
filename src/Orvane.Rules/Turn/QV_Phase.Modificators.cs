namespace Orvane.Rules;

// Card effects place modifiers on phases: a skipped phase, delayed reinforcements, a message.
public abstract partial class QV_Phase
{
    public ModificatorList? modificators { get; private set; }

    public virtual void addModificator(Modificator mod) => (modificators ??= new()).add(mod);

    public virtual void removeModificators(Guid id, bool force) => modificators?.remove(id, force);

    public virtual void removeModificators(ModificatorEffectType modType, bool force) => modificators?.remove(modType, force);

    public virtual ModificatorList getModificators() => new(modificators);

    /// <summary>A scripted message stands on the screen. The phase keeps it until it was read: a war that goes on shows it again.</summary>
    public void markAsShown(IEnumerable<CardEffect> effects)
    {
        foreach (var effect in effects)
        foreach (var mark in getModificators().withEffect(ModificatorEffectType.PhaseDisplayMessage))
            if (mark.originObjectId == effect.id)
                modificators!.replace(mark, mark with { value = 1 });
    }

    /// <summary>Once a scripted message has been read.</summary>
    public void removeModificatorsFromEffects(IEnumerable<CardEffect>? effects, bool force)
    {
        foreach (var effect in effects ?? [])
            modificators?.removeWithOrigin(effect.id, force);
    }
}
