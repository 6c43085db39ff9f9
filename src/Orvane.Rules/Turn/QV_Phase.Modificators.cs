namespace Orvane.Rules;

// Card effects place modifiers on phases: a skipped phase, delayed reinforcements, a message.
public abstract partial class QV_Phase
{
    public ModificatorList? modificators { get; private set; }

    public virtual void addModificator(Modificator mod) => (modificators ??= new()).add(mod);

    public virtual void removeModificator(Modificator mod, bool force) => modificators?.remove(mod, force);

    public virtual void removeModificators(Guid id, bool force) => modificators?.remove(id, force);

    public virtual void removeModificators(ModificatorEffectType modType, bool force) => modificators?.remove(modType, force);

    public virtual ModificatorList getModificators() => new(modificators);

    /// Once a scripted message has been shown.
    public void removeModificatorsFromEffects(IEnumerable<CardEffect>? effects, bool force)
    {
        foreach (var effect in effects ?? [])
            modificators?.removeWithOrigin(effect.id, force);
    }
}
