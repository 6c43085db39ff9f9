namespace Orvane.App;

/// Places as lists name them. From afar the map shows only towns, so a region is named with its town.
static class PlaceWords
{
    public static string of(QV_Region? region)
    {
        string name = L.nameOf(region);
        return region?.structure is { } town && nameOf(town) is var inside && inside != name ? $"{name}, {inside}" : name;
    }

    /// As on its plate.
    static string nameOf(QV_Structure town) => L.str(town.shortName == "" ? town.name : town.shortName);
}
