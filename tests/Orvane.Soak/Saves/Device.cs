using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>A simulated computer of a player: a data folder of its own, and a list of the states that must not be lost there. A state is
/// one moment of a war: its turn, side, phase and last order (see `Place`).</summary>
/// <param name="address">The address of its player in matches by e-mail.</param>
sealed record Device(string folder, string address)
{
    public string mail => Path.Combine(folder, "Mail");

    /// <summary>All states that must be in some save, because the player has reached them and has not given them up.</summary>
    public HashSet<Place> reached { get; private init; } = [];

    /// <summary>The saves that only the player may replace, by their folders, with the state in each: saves that he has named, and turns
    /// that were sent or received.</summary>
    public Dictionary<string, Place> named { get; private init; } = [];

    /// <summary>The state in which the running war was last saved. If the program ended now, the war would have to continue from it. Null
    /// while no war is open.</summary>
    public Place? kept { get; private set; }

    /// <summary>The state that must appear when the player continues the last war from the menu. Null if the test cannot know it, for
    /// example after the program was killed.</summary>
    public Place? last { get; set; }

    /// <summary>The folder of the save that the player is making at the moment, and the state that it will contain. Null if he is not
    /// making one.</summary>
    public (string folder, Place place)? writing { get; set; }

    public Device copy() => this with { reached = [.. reached], named = new(named) };

    /// <summary>Notes that the running war has been saved in this state, which must not be lost any more. The state in which it was saved
    /// before may be lost now, unless a save with a name contains it.</summary>
    public void keep(Place place)
    {
        if (kept is { } before && !named.ContainsValue(before))
            reached.Remove(before);
        reached.Add(place);
        kept = place;
    }

    /// <summary>Notes that the running war has been saved in this state, but that a later state may replace it in the save at any
    /// time.</summary>
    public void keepFrom(Place place)
    {
        keep(place);
        if (!named.ContainsValue(place))
            reached.Remove(place);
    }

    /// <summary>Notes that the running war was left or killed. The menu must then continue it from its last saved state.</summary>
    public void leave() => (last, kept) = (kept, null);

    /// <summary>Notes that this save contains this state, and that only the player may replace or delete it.</summary>
    public void name(string folder, Place place)
    {
        forget(folder);
        reached.Add(place);
        named[folder] = place;
    }

    /// <summary>Notes that the player has given up these states, so they may be lost. States in saves with a name must stay.</summary>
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

    /// <summary>Returns the folders of all saves on this device, each with its state, or with null if the save is damaged. Works only while
    /// the program is running on this device.</summary>
    public Dictionary<string, Place?> rows() =>
        new[] { PathGameData.pathToSavesDir }
            .Concat(Directory.GetDirectories(mail))
            .Where(Directory.Exists)
            .SelectMany(Directory.GetDirectories)
            .Where(save => !GameFolder.isPartOfSwap(save))
            .Order(StringComparer.Ordinal)
            .ToDictionary(save => save, Place.of);

    /// <summary>Checks that every state which must not be lost is still in a save, and that every save with a name still contains its
    /// state. Returns the first fault as text, with a list of all saves. Null when nothing is lost.</summary>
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
