namespace Orvane.Rules;

public partial class AI_Mind
{
    public void load(QV_NationSide nationSide) { }
    public void reset() { }
}
