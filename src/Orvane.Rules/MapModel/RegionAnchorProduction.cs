namespace Orvane.Rules;

public partial class RegionAnchorProduction : RegionAnchor;
