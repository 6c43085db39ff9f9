namespace Orvane.Rules;

public abstract partial class UserSelectionRequest
{
    /// <summary>Selects this number of additional items at random, or fewer if the maximum of the request is reached first.</summary>
    public void selectRandomItems(int number)
    {
        if (number < 1 || isFull || getSelectableItems() is not { Count: > 0 } items)
            return;
        int left = items.Cast<object>().Count(item => !isSelected(item));
        for (int n = Math.Min(Math.Min(number, maxSelectedItems - numSelected), left); n > 0; n--)
        {
            // If the item is already selected, another random number is drawn. Do not change how many random numbers are drawn here,
            // because all later random numbers of the war depend on it.
            object? item;
            do item = items[SystemUtil.randomRange(0, items.Count - 1)];
            while (isSelected(item));
            selectItem(item);
        }
    }

    /// <summary>The number of items to choose, as text: "2" or "2-3".</summary>
    public string countText => minSelectedItems == maxSelectedItems ? $"{minSelectedItems}" : $"{minSelectedItems}-{maxSelectedItems}";

    /// <summary>The title with the number of items. Only {0} is replaced, because names from scenarios may contain other braces.</summary>
    public string text => title.Replace("{0}", countText);

    /// <summary>Returns the text of a request: the title if there is one, and below it the message
    /// with its complement in brackets.</summary>
    public static string getRequestMessage(string? titleKey, string? msgKey, string? complKey)
    {
        if (string.IsNullOrEmpty(msgKey))
            return "ERROR";
        string text = L.str(msgKey);
        if (complKey != null)
            text = $"{text} ({L.str(complKey)})";
        if (titleKey == null)
            return text;

        string title = L.str(titleKey).Replace("*", "");
        if (title.EndsWith(' '))
            title = title[..^1];
        return $"{TextParserUtil.toColor(title, TextParserUtil.TextColorType.olive)}\n{text}";
    }

    public virtual Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["filter"] = filterWithPrevSelection,
            ["side"] = (selectingSide?.id ?? Guid.Empty).ToString(),
            ["type"] = type.ToString(),
            ["max"] = maxSelectedItems,
            ["min"] = minSelectedItems,
            ["title"] = title,
        };

    public virtual bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary is not { Count: > 0 })
            return false;
        filterWithPrevSelection = ParserUtil.getBooleanFromDict(dictionary, "filter", false);
        selectingSide = Placeholder.from<QV_NationSide>(dictionary, "side");
        type = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dictionary, "type", ""), SelectionRequestType.None);
        maxSelectedItems = ParserUtil.getInt32FromDict(dictionary, "max", 0);
        minSelectedItems = ParserUtil.getInt32FromDict(dictionary, "min", 0);
        title = ParserUtil.getStringFromDict(dictionary, "title", "");
        return true;
    }

    public virtual void updateIdModels(ScenarioController sc) => selectingSide = sc.nationSides.registered(selectingSide);

    /// <summary>Returns a test that tells whether units are inside these places, which the previous request chose. Null if the previous
    /// request did not choose places.</summary>
    protected static Func<QV_UnitStack, bool>? standsIn(IList? places) =>
        places switch
        {
            List<QV_Region> { Count: > 0 } regions => units => regions.Exists(region => region.contains(units, true, false)),
            List<QV_Structure> { Count: > 0 } structures => units =>
                structures.Exists(structure => structure.stacks.contains(units, false)),
            _ => null,
        };
}
