namespace Orvane.Rules;

public partial class QV_NationSide : QV_CoreModel;
