namespace Orvane.Rules;

public partial class RegionConnection : QV_CoreModel;
