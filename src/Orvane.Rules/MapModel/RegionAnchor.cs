namespace Orvane.Rules;

public partial class RegionAnchor : QV_CoreModel;
