namespace Orvane.Rules;

public partial class QV_Nation : QV_CoreModel;
