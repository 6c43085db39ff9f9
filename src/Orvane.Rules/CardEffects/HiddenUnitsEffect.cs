namespace Orvane.Rules;

/// <summary>Uncovers hidden units. Who is seen may find himself in a battle, or holding the region.</summary>
public abstract class HiddenUnitsEffect : CardEffect
{
    /// <summary>Looks again at who faces whom, and who holds what.</summary>
    protected List<CardEffectGUIFeedback> review(List<QV_Region> seenAnew, List<QV_Region> shown, ScenarioController sc)
    {
        List<SideResourcesTension> changes = [.. seenAnew.SelectMany(sc.updateBattleStatus)];
        return
        [
            .. pay(sc, changes),
            new(CardEffectGUIFeedbackType.UpdateRegionSide, shown, this),
            new(CardEffectGUIFeedbackType.UpdateRegionStacks, shown, this),
            new(CardEffectGUIFeedbackType.RegionSetInBattle, seenAnew.FindAll(region => region.isInBattle), this),
        ];
    }
}
