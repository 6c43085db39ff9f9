namespace Orvane.Rules;

public partial class QV_Theater : QV_CoreModel;
