namespace Orvane.Rules;

/// <summary>Listed structures, narrowed to those with every property asked for.</summary>
public sealed partial class StructureSelection
{
    public List<QV_Structure>? pStructures { get; private set; }
    public bool producesVP { get; private set; }
    public bool producesGold { get; private set; }
    public bool airport { get; private set; }
    public bool port { get; private set; }
    public bool fortified { get; private set; }

    public bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
    public QV_StructureList structures() => throw new NotImplementedException();
    public int count => throw new NotImplementedException();
}
