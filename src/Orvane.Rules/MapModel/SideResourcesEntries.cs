namespace Orvane.Rules;

/// <summary>What sides gain and lose with a region or a structure: both keep such entries by the same rules.</summary>
static class SideResourcesEntries
{
    public static bool isPending(this SideResourcesTension entry) => entry.side is not null && !(entry.applyOnce && entry.applied);

    public static bool hasEntry(this List<SideResourcesTension>? list, bool toApply) =>
        list?.Exists(entry => toApply ? entry.isPending() : entry.side is not null) ?? false;

    /// <summary>An empty entry when the side has none.</summary>
    public static SideResourcesTension entryFor(this List<SideResourcesTension>? list, QV_NationSide? side, bool toApply) =>
        side is null || list is null ? default
            : list.Find(entry => entry.side == side && (!toApply || entry.isPending()));

    public static IEnumerable<SideResourcesTension> pendingFor(this List<SideResourcesTension>? list, QV_NationSide? side) =>
        side is null || list is null ? [] : list.Where(entry => entry.side == side && entry.isPending());

    /// <summary>Marks the side's pending entries, or the first of them, and answers them as applied.</summary>
    public static List<SideResourcesTension> apply(this List<SideResourcesTension>? list, QV_NationSide side, bool onlyFirst)
    {
        List<SideResourcesTension> applied = [];
        for (int i = 0; i < list?.Count; i++)
        {
            if (list[i].side != side || !list[i].isPending()) continue;
            list[i] = list[i] with { applied = true };
            applied.Add(list[i]);
            if (onlyFirst) break;
        }
        return applied;
    }

    /// <summary>
    /// The scenario gives the entries. A save laid over it only says which were applied: a side's n-th saved entry
    /// speaks of its n-th entry here, else a second one-time gain would be paid again.
    /// </summary>
    public static List<SideResourcesTension>? read(this List<SideResourcesTension>? known, Dictionary<string, object?> dictionary,
        string key, SideResourcesTensionType type)
    {
        if (dictionary.GetValueOrDefault(key) is not List<object?> records) return known;

        var entries = records.ConvertAll(record =>
        {
            var entry = new SideResourcesTension(type);
            entry.fromDictionary(record as Dictionary<string, object?>);
            entry.type = type;
            return entry;
        });
        if (known is null) return entries;

        var met = new HashSet<int>();
        foreach (var entry in entries)
        {
            int i = Enumerable.Range(0, known.Count).FirstOrDefault(i => known[i].side?.id == entry.side?.id && !met.Contains(i), -1);
            if (i < 0) continue;
            met.Add(i);
            known[i] = known[i] with { applied = entry.applied };
        }
        return known;
    }

    /// <summary>The end of the game pays once, whatever the file says, and no save speaks of it.</summary>
    public static List<SideResourcesTension>? readEndGame(this List<SideResourcesTension>? known, Dictionary<string, object?> dictionary,
        SideResourcesTensionType type) =>
        known ?? known.read(dictionary, "sideGainsEndGame", type)?.ConvertAll(entry => entry with { applyOnce = true });

    public static void write(this List<SideResourcesTension>? list, Dictionary<string, object?> dictionary, string key)
    {
        if (list is not null) dictionary[key] = list.ConvertAll(entry => (object?)entry.toDictionary());
    }

    /// <summary>Entries of sides that do not exist go.</summary>
    public static void updateIdModels(this List<SideResourcesTension>? list, ScenarioController sc)
    {
        for (int i = 0; i < list?.Count; i++)
        {
            var entry = list[i];
            entry.updateIdModels(sc);
            list[i] = entry;
        }
        list?.RemoveAll(entry => entry.side is null);
    }
}
