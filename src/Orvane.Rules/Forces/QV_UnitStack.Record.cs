namespace Orvane.Rules;

/// <summary>Files hold a stack as the list of its units' ids. Until every file is read, placeholders stand for the units.</summary>
public partial class QV_UnitStack
{
    public List<string> toList() => units.ConvertAll(unit => unit.id.ToString());

    public List<Guid> toGuid() => units.ConvertAll(unit => unit.id);

    public bool fromList(IEnumerable<object?>? list)
    {
        if (list == null)
            return false;
        clear();
        foreach (var id in list)
            addUnit(new QV_Unit(Guid.Parse(id?.ToString() ?? "")));
        return true;
    }

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !ParserUtil.find(dictionary, "unitsId", out var ids))
            return false;
        return fromList(ids as IEnumerable<object?> ?? throw new FormatException("\"unitsId\" is no list"));
    }

    /// <summary>Puts the registered units in the place of those with their ids, and drops the unknown ones.</summary>
    public void updateIdModels(ScenarioController? sc)
    {
        if (sc == null)
            return;
        int known = 0;
        for (int i = 0; i < count; i++)
            if (sc.units[units[i].id] is { } unit)
                units[known++] = unit;
        units.RemoveRange(known, count - known);
    }
}
