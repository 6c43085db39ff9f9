namespace Orvane.Rules;

/// <summary>Uncovers hidden units. This may start a battle, or give the region to their side.</summary>
public abstract class HiddenUnitsEffect : CardEffect
{
    /// <summary>Checks again whether there are battles in the regions and who owns them. Returns what to show.</summary>
    protected List<CardEffectGUIFeedback> review(List<QV_Region> seenAnew, List<QV_Region> shown, ScenarioController sc)
    {
        List<SideResourcesTension> changes = [.. seenAnew.SelectMany(region => sc.notePoints(sc.updateBattleStatus(region), region))];
        return
        [
            .. pay(sc, changes),
            new(CardEffectGUIFeedbackType.UpdateRegionSide, shown, this),
            new(CardEffectGUIFeedbackType.UpdateRegionStacks, shown, this),
            new(CardEffectGUIFeedbackType.RegionSetInBattle, seenAnew.FindAll(region => region.isInBattle), this),
        ];
    }
}
