namespace Orvane.Rules;

public partial class UnitEliminationGains;
