namespace Orvane.Rules;

/// <summary>Every region of the game. Searches answer null, not an empty list, when nothing matches.</summary>
public partial class QV_RegionController() : ModelRegistry<QV_Region>("regions")
{
    QV_Region[] pRegions = [];

    /// <summary>Where the next battle is fought, or the last one was.</summary>
    public QV_Region? lastBattleRegion { get; set; }
    public QV_Region? lastSiegeRegion { get; set; }

    /// <summary>The regions in file order, kept ready: for inner loops, never to be written to.</summary>
    public QV_Region[] regions => pRegions.Length == count ? pRegions : pRegions = numbered();

    // Each region knows its place, so that a search over the map needs no table of its own.
    QV_Region[] numbered()
    {
        QV_Region[] all = [.. this];
        for (int i = 0; i < all.Length; i++)
            all[i].place = i;
        return all;
    }

    /// <summary>Takes a region made elsewhere than in a file.</summary>
    public void add(QV_Region region) => register(region);

    // As with units: a save alone makes no region of one that the scenario no longer has.
    protected override QV_Region? create(Guid id, Dictionary<string, object?> entry) =>
        isLaidOver && !entry.ContainsKey("name") ? null : new(id);

    public override void updateIdModels(ScenarioController sc)
    {
        sc.regionsConnections.updateIdModels(sc);
        var touching = sc.regionsConnections.byRegion();
        foreach (var region in this)
            region.updateIdModels(sc, touching.GetValueOrDefault(region.id));
    }

    public override void reset()
    {
        base.reset();
        pRegions = [];
        lastFound.Clear();
        lastBattleRegion = lastSiegeRegion = null;
    }
}
