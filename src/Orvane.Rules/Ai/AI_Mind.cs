namespace Orvane.Rules;

public partial class AI_Mind
{
    public AI_Behaviour behaviour { get; } = new();

    public void load(QV_NationSide nationSide) { }
    public void reset() { }
}
