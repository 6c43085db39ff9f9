using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>A computer with a data folder of its own, and what must not be lost there.</summary>
/// <param name="address">The address of its player in matches by e-mail.</param>
sealed record Device(string folder, string address)
{
    public string mail => Path.Combine(folder, "Mail");

    /// <summary>The states that the player has reached and not given up.</summary>
    public HashSet<Place> reached { get; private init; } = [];

    /// <summary>The states in the saves that only the player may replace: those with a name, and turns that were sent or received.</summary>
    public Dictionary<string, Place> named { get; private init; } = [];

    /// <summary>The state from which the running war must continue if the program ends now. Null in the menu.</summary>
    public Place? kept { get; private set; }

    /// <summary>The state to which the menu must lead back. Null when the test does not know it.</summary>
    public Place? last { get; set; }

    /// <summary>A save that is being written, and its new state.</summary>
    public (string folder, Place place)? writing { get; set; }

    public Device copy() => this with { reached = [.. reached], named = new(named) };

    /// <summary>Notes that this state must be in a save. It replaces the last one of the running war, which may be lost now.</summary>
    public void keep(Place place)
    {
        if (kept is { } before && !named.ContainsValue(before))
            reached.Remove(before);
        reached.Add(place);
        kept = place;
    }

    /// <summary>Notes that this state or a later one must be in a save.</summary>
    public void keepFrom(Place place)
    {
        keep(place);
        if (!named.ContainsValue(place))
            reached.Remove(place);
    }

    /// <summary>Notes that the running war was left or killed.</summary>
    public void leave() => (last, kept) = (kept, null);

    /// <summary>Notes that this save must keep its state from now on.</summary>
    public void name(string folder, Place place)
    {
        forget(folder);
        reached.Add(place);
        named[folder] = place;
    }

    /// <summary>Notes that the player has given up these states, except for those in saves with a name.</summary>
    public void giveUp(Predicate<Place> isGivenUp)
    {
        reached.RemoveWhere(place => isGivenUp(place) && !named.ContainsValue(place));
        if (kept is { } place && !reached.Contains(place))
            kept = null;
    }

    public void forget(string folder)
    {
        if (named.Remove(folder, out var old) && !named.ContainsValue(old) && old != kept)
            reached.Remove(old);
    }

    /// <summary>All saves of this device, with their states. The program must be running there.</summary>
    public Dictionary<string, Place?> rows() =>
        new[] { PathGameData.pathToSavesDir }
            .Concat(Directory.GetDirectories(mail))
            .Where(Directory.Exists)
            .SelectMany(Directory.GetDirectories)
            .Where(save => !GameFolder.isPartOfSwap(save))
            .Order(StringComparer.Ordinal)
            .ToDictionary(save => save, Place.of);

    /// <summary>Returns the first state that is lost, with all saves that are left. Null when all is well.</summary>
    public string? loss()
    {
        var rows = this.rows();
        if (writing is { } done && rows.GetValueOrDefault(done.folder) == done.place)
        {
            name(done.folder, done.place);
            if (kept != null)
                keep(done.place);
        }
        writing = null;
        string? fault = reached.Where(place => !rows.ContainsValue(place)).Select(place => $"{place} is lost.").FirstOrDefault()
            ?? named
                .Where(one => rows.GetValueOrDefault(one.Key) != one.Value)
                .Select(one => $"{Path.GetFileName(one.Key)} must be {one.Value}.")
                .FirstOrDefault();
        return fault == null ? null : fault + told(rows);
    }

    public static string told(Dictionary<string, Place?> rows) =>
        string.Concat(rows.Select(row => $"\n      {Path.GetFileName(row.Key)}: {row.Value?.ToString() ?? "damaged"}"));
}
