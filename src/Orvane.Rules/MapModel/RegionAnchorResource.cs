namespace Orvane.Rules;

public partial class RegionAnchorResource : RegionAnchor
{
    public int victoryPoints { get; set; }
    public int treasury { get; set; }
}
