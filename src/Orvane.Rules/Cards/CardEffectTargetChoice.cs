namespace Orvane.Rules;

/// <summary>Who picks the targets of an effect among the candidates, and how many.</summary>
public sealed class CardEffectTargetChoice
{
    public ChoiceType type { get; set; } = ChoiceType.NoChoice;

    /// <summary>None: the current player's side.</summary>
    public QV_NationSide? choosingSide { get; set; }
    public int minNumber { get; set; }
    public int maxNumber { get; set; }

    public bool isValid => type == ChoiceType.NoChoice || (minNumber >= 1 && minNumber <= maxNumber);

    /// <summary>False when every candidate becomes a target anyway.</summary>
    public bool needsChoice(int count) => type != ChoiceType.NoChoice && count > 1 && minNumber < count;

    public bool fromDictionary(Dictionary<string, object?>? dict) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
    public List<T>? selectRandomItems<T>(List<T>? items) => throw new NotImplementedException();

    public override string ToString() =>
        $"[CardEffectTargetChoice: type={type}, choosingSide={choosingSide}, minNumber={minNumber}, maxNumber={maxNumber}]";
}
