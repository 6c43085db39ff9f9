namespace Orvane.Rules;

public abstract partial class CardEffect
{
    public bool fromDictionary(Dictionary<string, object?>? dict, bool fromSave) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController? sc) => throw new NotImplementedException();
}
