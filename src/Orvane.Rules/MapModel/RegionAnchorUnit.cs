namespace Orvane.Rules;

public partial class RegionAnchorUnit : RegionAnchor;
