namespace Orvane.Rules;

static class ModificatorRecords
{
    /// <summary>Each value counts as a whole number: +2 and -1.5 make 1.</summary>
    public static int sumAsInt(this ModificatorList modificators, ModificatorEffectType effect)
    {
        int sum = 0;
        foreach (var entry in modificators)
            if (entry.effect == effect) sum += entry.valueAsInt();
        return sum;
    }

    /// <summary>
    /// A save lists every modifier, the scenario's among them, and none when there is none: laid over a scenario it
    /// replaces the list, else a modifier would come back or count twice after each loading.
    /// </summary>
    public static void readRecord(this ModificatorList modificators, Dictionary<string, object?> dictionary, bool isOverlay)
    {
        bool given = dictionary.TryGetValue("bonus", out object? bonus);
        if (given || isOverlay) modificators.clear(force: true);
        if (given) modificators.fromDictionary(bonus as Dictionary<string, object?>);
    }
}
