namespace Orvane.Rules;

public partial class RegionAnchorSupply : RegionAnchor;
