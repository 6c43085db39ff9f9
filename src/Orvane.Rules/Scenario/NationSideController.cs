namespace Orvane.Rules;

public partial class NationSideController : CoreController;
