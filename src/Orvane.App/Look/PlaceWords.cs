namespace Orvane.App;

/// <summary>The names of places in lists. A region is named together with its town, because a map that
/// is zoomed out shows only towns.</summary>
static class PlaceWords
{
    public static string of(QV_Region? region)
    {
        string name = L.nameOf(region);
        if (region?.structure is not { } town)
            return name;
        // The town's name may contain that of the region, as in "Fort Marrowford".
        string inside = nameOf(town);
        return inside.Contains(name, StringComparison.CurrentCultureIgnoreCase) ? inside : $"{name}, {inside}";
    }

    /// <summary>The name that the map shows.</summary>
    static string nameOf(QV_Structure town) => L.str(town.shortName == "" ? town.name : town.shortName);
}
