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

    /// <summary>What the side will have.</summary>
    public int computeNewVPCount(QV_RegionController regions) => throw new NotImplementedException();
}
