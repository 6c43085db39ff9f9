namespace Orvane.Rules;

/// <summary>How an effect changes a number.</summary>
public sealed class CardEffectValueChange
{
    public CardEffectValueChangeType type { get; set; }
    public int value { get; set; }
    public int minimum { get; set; }
    public int maximum { get; set; }

    /// <summary>A new draw at every read.</summary>
    public int randomValue => throw new NotImplementedException();

    public bool fromDictionary(Dictionary<string, object?>? dict) => throw new NotImplementedException();
    public int getResultingValue(int originalValue) => throw new NotImplementedException();

    /// <summary>What a modifier has to carry to turn the value into the resulting one.</summary>
    public int getModificatorValue(int originalValue) => throw new NotImplementedException();
    public int getValue() => throw new NotImplementedException();
    public int getPercentage() => throw new NotImplementedException();

    public override string ToString() =>
        $"[CardEffectValueChange: type={type}, value={value}, minimum={minimum}, maximum={maximum}]";
}
