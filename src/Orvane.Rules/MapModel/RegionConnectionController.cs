namespace Orvane.Rules;

public partial class RegionConnectionController : CoreController;
