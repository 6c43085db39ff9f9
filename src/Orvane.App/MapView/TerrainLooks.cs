namespace Orvane.App;

/// <summary>Chooses the drawings for a terrain. Scenarios name their terrains freely, so this first looks for known words in the name,
/// and then at the terrain's rules.</summary>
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
