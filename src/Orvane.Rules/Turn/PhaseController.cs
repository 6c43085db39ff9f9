namespace Orvane.Rules;

public partial class PhaseController : CoreController;
