namespace Orvane.Rules;

public partial class QV_Unit : QV_CoreModel;
