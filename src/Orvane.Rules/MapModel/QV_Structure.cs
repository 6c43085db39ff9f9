namespace Orvane.Rules;

public partial class QV_Structure : QV_CoreModel;
