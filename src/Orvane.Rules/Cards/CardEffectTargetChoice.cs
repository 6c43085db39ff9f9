namespace Orvane.Rules;

/// <summary>How the targets of an effect are chosen from the candidates: by whom, and how many.</summary>
public sealed class CardEffectTargetChoice
{
    public ChoiceType type { get; set; } = ChoiceType.NoChoice;

    /// <summary>The side that chooses. Null for the side of the current player.</summary>
    public QV_NationSide? choosingSide { get; set; }
    public int minNumber { get; set; }
    public int maxNumber { get; set; }

    public bool isValid => type == ChoiceType.NoChoice || (minNumber >= 1 && minNumber <= maxNumber);

    /// <summary>Whether a choice is necessary when there are `count` possible targets. False if all of them become targets
    /// anyway.</summary>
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

    /// <summary>Returns some of the items at random. Returns all of them if there is no choice,
    /// and null if the choice is invalid.</summary>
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
