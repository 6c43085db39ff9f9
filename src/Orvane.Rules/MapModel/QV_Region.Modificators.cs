namespace Orvane.Rules;

public partial class QV_Region
{
    public ModificatorList modificators { get; } = new();

    public void addModificator(Modificator modificator) => modificators.add(modificator);
    public void addModificators(ModificatorList? list) => modificators.add(list);
    public void removeModificator(Modificator modificator, bool force) => modificators.remove(modificator, force);
    public void removeModificators(Guid originId, bool force) => modificators.remove(originId, force);
    public void removeModificators(ModificatorEffectType type, bool force) => modificators.remove(type, force);
    public void removeModificators(ModificatorList list, bool force) => modificators.remove(list, force);
    public void clearModificators() => modificators.clear(force: false);
    public bool hasModificator(ModificatorEffectType type) => modificators.hasEffect(type);
    public ModificatorList modificatorWith(ModificatorEffectType type) => modificators.withEffect(type);
    public ModificatorList getModificators() => new(modificators);
}
