namespace Orvane.Rules;

public abstract partial class VictoryCondition : QV_CoreModel;
