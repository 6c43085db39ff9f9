namespace Orvane.Rules;

/// <summary>How much income bombs have cost the region and its structure.</summary>
public partial class RegionAnchorBombed : RegionAnchor
{
    public int bombedCountStructure { get; set; }
    public int bombedCountRegion { get; set; }
    public int bombedCount => bombedCountStructure + bombedCountRegion;

    public void set(QV_Region region, int count) => throw new NotImplementedException();
    public void add(QV_Region region, int count) => throw new NotImplementedException();
}
