namespace Orvane.App;

/// <summary>Places as lists name them. From afar the map shows only towns, so a region is named with its town.</summary>
static class PlaceWords
{
    public static string of(QV_Region? region)
    {
        string name = L.nameOf(region);
        if (region?.structure is not { } town)
            return name;
        // "Fort Marrowford" tells of Marrowford too.
        string inside = nameOf(town);
        return inside.Contains(name, StringComparison.CurrentCultureIgnoreCase) ? inside : $"{name}, {inside}";
    }

    /// <summary>As on its plate.</summary>
    static string nameOf(QV_Structure town) => L.str(town.shortName == "" ? town.name : town.shortName);
}
