namespace Orvane.Rules;

public partial class RegionAnchorResource : RegionAnchor;
