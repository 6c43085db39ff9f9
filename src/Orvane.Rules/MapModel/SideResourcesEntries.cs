namespace Orvane.Rules;

/// <summary>What sides win and lose with a region or a structure. Regions and structures have lists of such entries, and the same rules
/// apply to both.</summary>
static class SideResourcesEntries
{
    public static bool isPending(this SideResourcesTension entry) => entry.side != null && !(entry.applyOnce && entry.applied);

    public static bool hasEntry(this List<SideResourcesTension>? list, bool toApply) =>
        list?.Exists(entry => toApply ? entry.isPending() : entry.side != null) ?? false;

    /// <summary>Returns what the side wins or loses: its entry in the list, or an empty one if it has none.</summary>
    public static SideResourcesTension entryFor(this List<SideResourcesTension>? list, QV_NationSide? side, bool toApply) =>
        (side == null ? null : list?.Find(entry => entry.side == side && (!toApply || entry.isPending())))
        ?? new SideResourcesTension(SideResourcesTensionType.None);

    public static IEnumerable<SideResourcesTension> pendingFor(this List<SideResourcesTension>? list, QV_NationSide? side) =>
        side == null || list == null ? [] : list.Where(entry => entry.side == side && entry.isPending()).Select(entry => entry.copy());

    /// <summary>Returns copies of the side's entries that have not been applied yet, and marks these entries as applied. With `onlyFirst`,
    /// this is done only for the first such entry.</summary>
    public static List<SideResourcesTension> apply(this List<SideResourcesTension>? list, QV_NationSide side, bool onlyFirst)
    {
        List<SideResourcesTension> applied = [];
        foreach (var entry in list ?? [])
        {
            if (entry.side != side || !entry.isPending())
                continue;
            entry.applied = true;
            applied.Add(entry.copy());
            if (onlyFirst)
                break;
        }
        return applied;
    }

    /// <summary>Reads the entries of the scenario. A save, which is read after it, only says which of them have been applied. The n-th
    /// saved entry of a side belongs to its n-th entry in the scenario: otherwise a one-time gain could be paid twice.</summary>
    public static List<SideResourcesTension>? read(
        this List<SideResourcesTension>? known,
        Dictionary<string, object?> dictionary,
        string key,
        SideResourcesTensionType type
    )
    {
        if (ParserUtil.getFromDict<List<object?>>(dictionary, key) is not { } records)
            return known;

        var entries = records.ConvertAll(record =>
        {
            var entry = new SideResourcesTension(type);
            entry.fromDictionary(record as Dictionary<string, object?>);
            entry.type = type;
            return entry;
        });
        if (known == null)
            return entries;

        List<SideResourcesTension> left = [.. known];
        foreach (var entry in entries)
        {
            if (left.Find(one => one.side?.id == entry.side?.id) is not { } same)
                continue;
            same.applied = entry.applied;
            left.RemoveAll(one => ReferenceEquals(one, same));
        }
        return known;
    }

    /// <summary>Reads the gains at the end of the war. They are paid only once, whatever the file says, and are not saved.</summary>
    public static List<SideResourcesTension>? readEndGame(
        this List<SideResourcesTension>? known,
        Dictionary<string, object?> dictionary,
        SideResourcesTensionType type
    )
    {
        if (known != null)
            return known;
        var entries = known.read(dictionary, "sideGainsEndGame", type);
        entries?.ForEach(entry => entry.applyOnce = true);
        return entries;
    }

    public static void write(this List<SideResourcesTension>? list, Dictionary<string, object?> dictionary, string key)
    {
        if (list != null)
            dictionary[key] = list.ConvertAll(entry => (object?)entry.toDictionary());
    }

    /// <summary>Removes entries of sides that do not exist.</summary>
    public static void updateIdModels(this List<SideResourcesTension>? list, ScenarioController sc)
    {
        list?.ForEach(entry => entry.updateIdModels(sc));
        list?.RemoveAll(entry => entry.side == null);
    }
}
