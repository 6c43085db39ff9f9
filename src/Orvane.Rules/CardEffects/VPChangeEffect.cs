namespace Orvane.Rules;

/// <summary>Changes the victory points of a side.</summary>
public partial class VPChangeEffect : CardEffect
{
    public VPChangeEffect()
    {
        canBeAppliedInBattle = true;
        instantaneous = true;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }

    public QV_NationSide? targetSide { get; set; }

    public bool forRegionsOwned { get; set; }
    public MapZone? regionsToOwn { get; set; }

    /// <summary>With <see cref="forRegionsOwned"/> the change counts once for every so many regions.</summary>
    public int everyNRegions { get; set; }

    public int regionsOwned() => regionsToOwn?.regions(DomainType.All)?.Count(region => region.nationSide == targetSide) ?? 0;

    /// <summary>What the side will have.</summary>
    public int computeNewVPCount()
    {
        int points = targetSide?.victoryPoints ?? 0;
        if (valueChange is null) return points;
        if (!forRegionsOwned) return valueChange.getResultingValue(points);

        // Chance draws anew for every group.
        int groups = everyNRegions > 0 ? regionsOwned() / everyNRegions : 0;
        return points + Enumerable.Range(0, groups).Sum(_ => valueChange.getModificatorValue(points));
    }
}
