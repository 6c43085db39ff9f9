namespace Orvane.Rules;

public partial class UnitController : CoreController;
