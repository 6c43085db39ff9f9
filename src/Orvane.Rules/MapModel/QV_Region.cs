namespace Orvane.Rules;

public partial class QV_Region : QV_CoreModel;
