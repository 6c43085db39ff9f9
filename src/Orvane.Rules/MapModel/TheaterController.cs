namespace Orvane.Rules;

public partial class TheaterController : CoreController;
