namespace Orvane.App;

/// <summary>Chooses how a terrain looks on the map. Scenarios can use any names for their terrains. If the name contains no known word such
/// as "hill", the terrain's rules decide.</summary>
static class TerrainLooks
{
    static readonly (string word, Terrain look)[] words =
    [
        ("mountain", Terrain.mountains),
        ("hill", Terrain.hills),
        ("forest", Terrain.forest),
        ("wood", Terrain.forest),
        ("farm", Terrain.farmland),
        ("field", Terrain.farmland),
        ("open sea", Terrain.sea),
        ("ocean", Terrain.sea),
        ("plain", Terrain.plain),
    ];

    public static Terrain of(QV_Terrain? terrain)
    {
        if (terrain == null)
            return Terrain.plain;
        if (terrain.domain == DomainType.Sea)
            return named(terrain) == Terrain.sea ? Terrain.sea : Terrain.shore;
        return named(terrain)
            ?? (
                terrain.isDifficult ? Terrain.mountains
                : terrain.moveCost > 1 ? Terrain.hills
                : Terrain.plain
            );
    }

    static Terrain? named(QV_Terrain terrain) =>
        Array.Find(words, entry => terrain.name.Contains(entry.word, StringComparison.OrdinalIgnoreCase)).look;
}
