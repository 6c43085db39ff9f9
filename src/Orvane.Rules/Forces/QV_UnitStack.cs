namespace Orvane.Rules;

public partial class QV_UnitStack;
