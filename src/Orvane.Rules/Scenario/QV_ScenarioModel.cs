namespace Orvane.Rules;

public partial class QV_ScenarioModel : QV_CoreModel;
