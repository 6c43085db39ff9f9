namespace Orvane.Rules;

/// <summary>All regions of the war. Most searches return null, not an empty list, when nothing matches.</summary>
public partial class QV_RegionController() : ModelRegistry<QV_Region>("regions")
{
    QV_Region[] pRegions = [];

    /// <summary>The region of the next battle, or of the last one.</summary>
    public QV_Region? lastBattleRegion { get; set; }
    public QV_Region? lastSiegeRegion { get; set; }

    /// <summary>The regions in the order of the file. The array is kept for fast loops, so never change it.</summary>
    public QV_Region[] regions => pRegions.Length == count ? pRegions : pRegions = numbered();

    // Each region stores its index, so that searches over the map need no dictionary.
    QV_Region[] numbered()
    {
        QV_Region[] all = [.. this];
        for (int i = 0; i < all.Length; i++)
            all[i].place = i;
        return all;
    }

    /// <summary>Adds a region that was not read from a file.</summary>
    public void add(QV_Region region) => register(region);

    // An entry without a name comes from a save. A save must not create a region that the scenario no longer has.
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
