namespace Orvane.Rules;

public partial class RegionAnchorNationFlag : RegionAnchor;
