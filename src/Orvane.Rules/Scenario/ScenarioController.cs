namespace Orvane.Rules;

public partial class ScenarioController;
