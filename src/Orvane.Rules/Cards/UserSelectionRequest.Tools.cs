namespace Orvane.Rules;

public abstract partial class UserSelectionRequest
{
    /// <summary>Adds random items not yet chosen, within the maximum.</summary>
    public void selectRandomItems(int number)
    {
        if (number < 1 || isFull || getSelectableItems() is not { Count: > 0 } items)
            return;
        int left = items.Cast<object>().Count(item => !isSelected(item));
        for (int n = Math.Min(Math.Min(number, maxSelectedItems - numSelected), left); n > 0; n--)
        {
            // Drawn again when chosen already: the number of draws belongs to the game's chance.
            object? item;
            do item = items[SystemUtil.randomRange(0, items.Count - 1)];
            while (isSelected(item));
            selectItem(item);
        }
    }

    /// <summary>How many to choose: "2", or "2-3".</summary>
    public string countText => minSelectedItems == maxSelectedItems ? $"{minSelectedItems}" : $"{minSelectedItems}-{maxSelectedItems}";

    /// <summary>The title with its number. Titles hold names out of scenarios, so no other brace means anything.</summary>
    public string text => title.Replace("{0}", countText);

    /// <summary>The text shown with a request: the message with its complement in brackets, below the title when there is one.</summary>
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

    /// <summary>Whether a place that the request before this one chose holds units; none when it chose no places.</summary>
    protected static Func<QV_UnitStack, bool>? standsIn(IList? places) =>
        places switch
        {
            List<QV_Region> { Count: > 0 } regions => units => regions.Exists(region => region.contains(units, true, false)),
            List<QV_Structure> { Count: > 0 } structures => units =>
                structures.Exists(structure => structure.stacks.contains(units, false)),
            _ => null,
        };
}
