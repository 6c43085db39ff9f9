namespace Orvane.Rules;

/// <summary>Where a side's units go when an effect sends them away.</summary>
public partial class SideDestinationArea
{
    public QV_NationSide? side { get; private set; }
    public string area { get; } = "";

    public SideDestinationArea(Dictionary<string, object?>? dict)
    {
        if (dict is null) return;
        throw new NotImplementedException();
    }

    public void updateIdModels(ScenarioController? sc)
    {
        throw new NotImplementedException();
    }
}
