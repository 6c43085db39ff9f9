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

    public bool fromDictionary(Dictionary<string, object?>? dict)
    {
        if (dict == null)
            return false;
        type = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dict, "choiceType", ""), ChoiceType.NoChoice);
        if (type == ChoiceType.NoChoice)
            return true;
        minNumber = ParserUtil.getInt32FromDict(dict, "minimumNumber", 0);
        maxNumber = ParserUtil.getInt32FromDict(dict, "maximumNumber", 0);
        choosingSide = Placeholder.from<QV_NationSide>(dict, "sideId");
        return true;
    }

    public void updateIdModels(ScenarioController sc) => choosingSide = sc.nationSides.registered(choosingSide);

    /// <summary>None for an invalid choice, all items for no choice.</summary>
    public List<T>? selectRandomItems<T>(List<T>? items)
    {
        if (items == null || !isValid)
            return null;
        if (type == ChoiceType.NoChoice)
            return items;

        int count = SystemUtil.randomRange(minNumber, maxNumber);
        List<T> left = [.. items],
            chosen = [];
        while (chosen.Count < count && left.Count > 0)
        {
            int index = SystemUtil.randomRange(0, left.Count - 1);
            chosen.Add(left[index]);
            left.RemoveAt(index);
        }
        return chosen;
    }

    public override string ToString() =>
        $"[CardEffectTargetChoice: type={type}, choosingSide={choosingSide}, minNumber={minNumber}, maxNumber={maxNumber}]";
}
