namespace Orvane.Rules;

/// <summary>Marks for what happens in the region during a turn. Most of them are slots that are switched on
/// and off, because slots are saved.</summary>
public partial class QV_Region
{
    public bool isInBattle
    {
        get => anchors.firstAnchorType(RegionAnchorType.BattleSymbol) is { enabled: true };
        private set
        {
            var mark = anchors.firstAnchorType(RegionAnchorType.BattleSymbol);
            if (value)
                (mark ?? anchors.addAnchor(RegionAnchorType.BattleSymbol)).enabled = true;
            else if (mark != null)
                mark.enabled = false;
        }
    }

    public void setInBattle(bool battleState)
    {
        bool before = isInBattle;
        if (before && battleState)
            decreaseMultiStackAttack();
        isInBattle = battleState;
        if (before != battleState)
            MapEvents.tell(new RegionInBattleChanged(this, battleState));
    }

    /// <summary>Called when another stack has joined an attack. Cards allow this a limited number of times, and a modifier stores how many
    /// times are left. Lowers this number by 1 in one modifier, and removes modifiers that are used up.</summary>
    public void decreaseMultiStackAttack()
    {
        List<Modificator> allowances =
        [
            .. modificatorWith(ModificatorEffectType.RegionMultiStackAttack),
            .. modificatorWith(ModificatorEffectType.RegionMultiStackAttackLateSkip),
        ];
        for (int i = allowances.Count - 1; i >= 0; i--)
        {
            var allowance = allowances[i];
            int left = allowance.valueAsInt();
            modificators.list.Remove(allowance);
            if (left == 0)
                continue;
            if (left != 1)
                modificators.add(new Modificator(allowance, left - 1));
            return;
        }
    }

    RegionAnchorBombed? bombedSlot => anchors.firstAnchorType(RegionAnchorType.Bombed) as RegionAnchorBombed;

    public RegionAnchorBombed? bombed =>
        anchors.anchors.Find(anchor => anchor is RegionAnchorBombed { enabled: true }) as RegionAnchorBombed;

    public bool isBombed => bombed != null;

    // The damage is limited to the present income, because the income may have been higher when the bombs fell, for example by a card.
    public int bombedCountRegion => bombedSlot is { enabled: true } slot ? Math.Min(slot.bombedCountRegion, Math.Max(income, 0)) : 0;
    public int bombedCountStructure =>
        bombedSlot is { enabled: true } slot ? Math.Min(slot.bombedCountStructure, Math.Max(structure?.productionIncome ?? 0, 0)) : 0;

    /// <summary>The income lost to bombs. Setting a value adds it to the damage so far; only 0 clears the damage.</summary>
    public int bombedCount
    {
        get => bombedSlot is { enabled: true } slot ? slot.bombedCount : 0;
        set
        {
            if (value == 0)
            {
                // A slot of the scenario is not removed, only switched off. So its damage must be cleared separately.
                if (bombedSlot is { } healed)
                    (healed.bombedCountRegion, healed.bombedCountStructure) = (0, 0);
                anchors.removeAnchor(bombedSlot);
                return;
            }
            var slot = bombedSlot ?? (RegionAnchorBombed)anchors.addAnchor(RegionAnchorType.Bombed);
            slot.add(this, value);
            slot.enabled = true;
        }
    }

    /// <summary>Sets the damage by bombs, and reports it. The map shows the damage at the region's place for looting, if there is
    /// one.</summary>
    public void setBombed(int count)
    {
        if (count == 0 && bombedSlot == null)
            return;
        bool isNew = bombedSlot == null;
        bombedCount = count;
        if (isNew && anchors.firstAnchorType(RegionAnchorType.LootingPillage) is { enabled: true } looting)
            bombedSlot!.regionPosition = looting.regionPosition;
        MapEvents.tell(new RegionBombed(this, bombedCount));
    }

    public bool isSupplySource
    {
        get => hasAnchorType(RegionAnchorType.SupplySource);
        set => enableSlots(RegionAnchorType.SupplySource, value);
    }

    public RegionAnchorSupply? supplySource => anchors.firstAnchorType(RegionAnchorType.SupplySource) as RegionAnchorSupply;

    /// <summary>Whether supply gets into the region without a road. Setting this changes the terrain, and
    /// so all regions with this terrain.</summary>
    public bool allowSupply
    {
        get => isSupplySource || terrain is null or { allowSupply: true };
        set
        {
            if (terrain != null)
                terrain.allowSupply = value;
        }
    }

    public bool canSupply(QV_NationSide? side) => allowSupply && supplySource?.isAllowed(side) == true;

    public bool isSupplied() => pSupplied || isSupplySource && supplySource!.isAllowed(nationSide);

    public void setSupplied(bool state) => pSupplied = state;

    public void setFOW(bool state) => isUnderFow = state;
}
