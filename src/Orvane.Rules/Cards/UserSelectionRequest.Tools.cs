namespace Orvane.Rules;

public abstract partial class UserSelectionRequest
{
    /// <summary>Adds random items not yet chosen, within the maximum.</summary>
    public void selectRandomItems(int number) => throw new NotImplementedException();

    /// <summary>The text shown with a request: the message with its complement in brackets, below the title when there is one.</summary>
    public static string getRequestMessage(string? titleKey, string? msgKey, string? complKey) => throw new NotImplementedException();

    public virtual Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public virtual bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public virtual void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
}
