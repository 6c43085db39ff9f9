namespace Orvane.Rules;

/// <summary>Describes how an effect changes a number: by adding, by a percentage, or by setting it, with a fixed or a random
/// value.</summary>
public sealed class CardEffectValueChange
{
    public CardEffectValueChangeType type { get; set; }
    public int value { get; set; }
    public int minimum { get; set; }
    public int maximum { get; set; }

    bool isRandom =>
        type
            is CardEffectValueChangeType.RandomAdd
                or CardEffectValueChangeType.RandomSetTo
                or CardEffectValueChangeType.RandomAddPercentage;

    /// <summary>Whether the value is always 0. Reading this property draws no random number.</summary>
    public bool isAlwaysZero => isRandom ? maximum < minimum || (minimum == 0 && maximum == 0) : value == 0;

    /// <summary>A random number within the limits of the effect. Each read draws a new one.</summary>
    public int randomValue => maximum < minimum ? 0 : SystemUtil.randomRange(minimum, maximum);

    public bool fromDictionary(Dictionary<string, object?>? dict)
    {
        if (dict == null)
            return false;
        type = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dict, "type", ""), CardEffectValueChangeType.None);
        if (isRandom)
        {
            minimum = ParserUtil.getInt32FromDict(dict, "minimum", 0);
            maximum = ParserUtil.getInt32FromDict(dict, "maximum", 0);
        }
        else
            value = ParserUtil.getInt32FromDict(dict, "value", 0);
        return true;
    }

    public int getResultingValue(int originalValue) =>
        type switch
        {
            CardEffectValueChangeType.None => originalValue,
            CardEffectValueChangeType.Add => originalValue + value,
            CardEffectValueChangeType.AddPercentage => withPercentage(originalValue, value),
            CardEffectValueChangeType.SetTo => value,
            CardEffectValueChangeType.RandomAdd => originalValue + randomValue,
            CardEffectValueChangeType.RandomSetTo => randomValue,
            CardEffectValueChangeType.RandomAddPercentage => withPercentage(originalValue, randomValue),
            _ => 0,
        };

    static int withPercentage(int number, int percentage) => number + (int)(number * (percentage / 100f));

    /// <summary>The value that a modifier needs to turn the original value into the resulting one.</summary>
    public int getModificatorValue(int originalValue) => getResultingValue(originalValue) - originalValue;

    public int getValue() => isRandom ? randomValue : value;

    public int getPercentage() =>
        type switch
        {
            CardEffectValueChangeType.AddPercentage => value,
            CardEffectValueChangeType.RandomAddPercentage => randomValue,
            _ => 0,
        };

    public override string ToString() => $"[CardEffectValueChange: type={type}, value={value}, minimum={minimum}, maximum={maximum}]";
}
