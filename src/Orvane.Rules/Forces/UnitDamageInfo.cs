namespace Orvane.Rules;

public partial class UnitDamageInfo;
