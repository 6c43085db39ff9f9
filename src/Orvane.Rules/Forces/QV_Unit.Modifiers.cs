using System.Runtime.InteropServices;

namespace Orvane.Rules;

/// <summary>Some states of a unit are stored as modifiers: hidden, entrenched, search bonus and siege bonus.</summary>
public partial class QV_Unit : IModificator
{
    public ModificatorList modificatorList { get; } = new();

    ReadOnlySpan<Modificator> modificators => CollectionsMarshal.AsSpan(modificatorList.list);

    public int modificatorCount => modificatorList.count;

    public bool hasModificatorEffect(ModificatorEffectType effect) => modificatorList.hasEffect(effect);

    public void addModificator(Modificator modificator) => modificatorList.add(modificator);

    public void removeModificators(ModificatorList? list, bool force)
    {
        if (list != null)
            modificatorList.remove(list, force);
    }

    public void removeModificators(Guid id, bool force) => modificatorList.remove(id, force);

    public void removeModificators(ModificatorEffectType effectType, bool force)
    {
        if (hasModificatorEffect(effectType))
            modificatorList.remove(effectType, force);
    }

    public void removeModificators(GamePhaseType phase, bool force) => modificatorList.remove(phase, force);

    public ModificatorList getModificators() => new(modificatorList);

    public ModificatorList withModificatorEffect(ModificatorEffectType effect) => modificatorList.withEffect(effect);

    /// <summary>Removes the modifiers when the unit returns to the pool. Only its abilities and changes of its price stay, and the mark
    /// that it has been destroyed before.</summary>
    public void resetModificators()
    {
        if (modificatorCount == 0)
            return;
        var kept = new ModificatorList();
        kept.add(withModificatorEffect(ModificatorEffectType.UnitDestroyedOnce));
        kept.add(withModificatorEffect(ModificatorEffectType.UnitProdCostSet));
        kept.add(withModificatorEffect(ModificatorEffectType.UnitProdCostAdd));
        kept.add(withModificatorEffect(ModificatorEffectType.UnitProdCostAddPercent));
        kept.add(withModificatorEffect(ModificatorEffectType.SearchBonus));
        kept.add(withModificatorEffect(ModificatorEffectType.SiegeBonus));
        modificatorList.clear(force: true);
        modificatorList.add(kept);
    }

    void mark(ModificatorEffectType effect, ModificatorType type, string description, int value, bool isInternal = false) =>
        addModificator(new Modificator(effect, type, ModificatorDurationType.Permanent, description, value, isInternal));

    public bool hidden
    {
        get => hasModificatorEffect(ModificatorEffectType.HiddenAlteration);
        set
        {
            if (!value || !hasCamouflage)
                removeModificators(ModificatorEffectType.HiddenAlteration, false);
            else if (!hidden)
                mark(ModificatorEffectType.HiddenAlteration, ModificatorType.Alteration, "Hidden", 1);
        }
    }

    public bool isEntrenched() => entrenchedLevel() != TrenchLevelType.None;

    public TrenchLevelType entrenchedLevel()
    {
        if (modificatorCount == 0)
            return TrenchLevelType.None;
        if (hasModificatorEffect(ModificatorEffectType.EntrenchedLow))
            return TrenchLevelType.Low;
        if (hasModificatorEffect(ModificatorEffectType.EntrenchedMedium))
            return TrenchLevelType.Medium;
        return hasModificatorEffect(ModificatorEffectType.EntrenchedHigh) ? TrenchLevelType.High : TrenchLevelType.None;
    }

    public void setEntrenched(bool state)
    {
        if (!state)
        {
            removeModificators(ModificatorEffectType.EntrenchedLow, false);
            removeModificators(ModificatorEffectType.EntrenchedMedium, false);
            removeModificators(ModificatorEffectType.EntrenchedHigh, false);
        }
        else if (!isEntrenched())
            mark(ModificatorEffectType.EntrenchedLow, ModificatorType.Alteration, "Unit_EntrenchedLow_State_Title", 0, isInternal: true);
    }

    public bool searchBonus
    {
        get => hasModificatorEffect(ModificatorEffectType.SearchBonus);
        set
        {
            if (value)
                mark(ModificatorEffectType.SearchBonus, ModificatorType.Bonus, "Unit_Search_Bonus_Title", 1);
            else
                removeModificators(ModificatorEffectType.SearchBonus, false);
        }
    }

    public bool siegeBonus
    {
        get => hasModificatorEffect(ModificatorEffectType.SiegeBonus);
        set
        {
            if (value)
                mark(ModificatorEffectType.SiegeBonus, ModificatorType.Bonus, "Unit_Siege_Bonus_Title", 1);
            else
                removeModificators(ModificatorEffectType.SiegeBonus, false);
        }
    }

    /// <summary>The price in gold and victory points.</summary>
    public BasicResources productionCost => new(goldCost, pProductionCost?.victoryPoints ?? 0);

    /// <summary>The price in gold. Changes by cards are applied one after the other.</summary>
    public int goldCost
    {
        get
        {
            float gold = pProductionCost?.income ?? 0;
            foreach (ref readonly var modificator in modificators)
                switch (modificator.effect)
                {
                    case ModificatorEffectType.UnitProdCostAddPercent:
                        gold += gold * modificator.valueAsFloat() / 100;
                        break;
                    case ModificatorEffectType.UnitProdCostAdd:
                        gold += modificator.valueAsFloat();
                        break;
                    case ModificatorEffectType.UnitProdCostSet:
                        gold = modificator.valueAsFloat();
                        break;
                }
            return Math.Max((int)gold, 0);
        }
    }

    public bool hasValueForOwner => onKilledVPLoss != 0 || onKilledGoldLoss != 0 || onSurvivalVPGain != 0;

    public bool hasVPValue =>
        onKilledVPLoss != 0
        || onSurvivalVPGain != 0
        || killerSideGains?.Exists(gain => gain.side != null && gain.resources.victoryPoints != 0) == true;

    public bool hasTreasuryValue =>
        onKilledGoldLoss != 0 || killerSideGains?.Exists(gain => gain.side != null && gain.resources.income != 0) == true;

    public bool hasResourcesValue => hasVPValue || hasTreasuryValue;
}
