namespace Orvane.Rules;

public partial class QV_Region
{
    public ModificatorList modificators { get; set; } = null!;

    public void addModificator(Modificator modificator) => throw new NotImplementedException();
    public void addModificators(ModificatorList? list) => throw new NotImplementedException();
    public void removeModificator(Modificator modificator, bool force) => throw new NotImplementedException();
    public void removeModificators(Guid originId, bool force) => throw new NotImplementedException();
    public void removeModificators(ModificatorEffectType type, bool force) => throw new NotImplementedException();
    public void removeModificators(ModificatorList list, bool force) => throw new NotImplementedException();
    public void clearModificators() => throw new NotImplementedException();
    public bool hasModificator(ModificatorEffectType type) => throw new NotImplementedException();
    public ModificatorList modificatorWith(ModificatorEffectType type) => throw new NotImplementedException();
    public ModificatorList getModificators() => throw new NotImplementedException();
}
