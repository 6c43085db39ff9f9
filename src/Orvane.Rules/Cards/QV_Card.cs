namespace Orvane.Rules;

public partial class QV_Card : QV_CoreModel;
