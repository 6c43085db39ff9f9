namespace Orvane.Rules;

public abstract partial class QV_Phase
{
    public ModificatorList? modificators { get; private set; }

    public virtual void addModificator(Modificator modificator) => throw new NotImplementedException();
    public virtual void addModificators(ModificatorList? list) => throw new NotImplementedException();
    public virtual void removeModificator(Modificator modificator, bool force) => throw new NotImplementedException();

    /// <summary>By origin: the card effect that placed them.</summary>
    public virtual void removeModificators(Guid id, bool force) => throw new NotImplementedException();

    public virtual void removeModificators(ModificatorEffectType effect, bool force) => throw new NotImplementedException();

    /// <summary>A copy; the phase's own list changes only through the operations above.</summary>
    public virtual ModificatorList getModificators() => throw new NotImplementedException();
}
