namespace Orvane.App;

/// <summary>Writes the names of regions for lists. The name of the town is added to that of its region, because the map shows only towns
/// when it is zoomed out.</summary>
static class PlaceWords
{
    public static string of(QV_Region? region)
    {
        string name = L.nameOf(region);
        if (region?.structure is not { } town)
            return name;
        // If the name of the town contains that of the region, as in "Fort Marrowford", the name of the town is enough.
        string inside = nameOf(town);
        return inside.Contains(name, StringComparison.CurrentCultureIgnoreCase) ? inside : $"{name}, {inside}";
    }

    /// <summary>Returns the name of the town as the map shows it.</summary>
    static string nameOf(QV_Structure town) => L.str(town.shortName == "" ? town.name : town.shortName);
}
