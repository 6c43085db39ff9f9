namespace Orvane.Rules;

public abstract partial class QV_CoreModel
{
    public virtual string name { get; set; } = "";
}
