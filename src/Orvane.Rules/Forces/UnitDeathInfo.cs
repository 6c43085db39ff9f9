namespace Orvane.Rules;

public partial class UnitDeathInfo;
