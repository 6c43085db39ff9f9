namespace Orvane.Rules;

public partial class RegionAnchorBattle : RegionAnchor;
