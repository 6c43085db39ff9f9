namespace Orvane.Rules;

/// <summary>The area to which a side's units go when a card effect sends them away.</summary>
public class SideDestinationArea
{
    public QV_NationSide? side { get; private set; }
    public string area { get; } = "";

    public SideDestinationArea(Dictionary<string, object?>? dict)
    {
        if (dict == null)
            return;
        side = new QV_NationSide { id = ParserUtil.getGuidFromDict(dict, "sideId", Guid.Empty) };
        area = ParserUtil.getStringFromDict(dict, "destArea", "");
    }

    public void updateIdModels(ScenarioController? sc)
    {
        if (sc != null && side != null)
            side = sc.nationSides.get(side.id);
    }
}
