namespace Orvane.Rules;

public partial class RegionAnchorStructure : RegionAnchor;
