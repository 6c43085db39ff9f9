namespace Orvane.Rules;

/// <summary>In files, a stack is a list of unit ids. Until all files are read, it contains placeholders for the units.</summary>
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

    /// <summary>Replaces placeholders by the registered units, and removes unknown ones.</summary>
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
