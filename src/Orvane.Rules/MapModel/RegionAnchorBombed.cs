namespace Orvane.Rules;

public partial class RegionAnchorBombed : RegionAnchor;
