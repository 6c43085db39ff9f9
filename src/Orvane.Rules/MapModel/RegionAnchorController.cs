namespace Orvane.Rules;

public partial class RegionAnchorController;
