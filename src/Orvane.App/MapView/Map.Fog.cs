namespace Orvane.App;

partial class Map
{
    /// <summary>The side whose view the map shows. Null when nobody at this device is still in the war.</summary>
    public QV_NationSide? watcher { get; private set; }

    public bool hasFOW { get; private set; }

    /// <summary>Changes the view when another player takes over this screen. The fog appears at once: if it faded in, the new player would
    /// see for a moment what only the last one may see.</summary>
    public void turnToWatcher()
    {
        if (!isLoaded || !mayRead || watcher == sc.currentGameWatcher(true)?.nationSide)
            return;
        putDown();
        unSelectUnit();
        clearRegionsState();
        updateFOW(false);
        updateRegionsAnchors();
        leftAt = null;
        showFront(0).unawaited();
    }

    /// <summary>Updates which regions the watching side sees. While a stack moves, it sees from the region that it is `passing`.</summary>
    public void updateFOW(bool withFade, QV_UnitStack? moving = null, QV_Region? passing = null)
    {
        var before = watcher;
        watcher = sc.currentGameWatcher(true)?.nationSide;
        hasFOW = sc.isInFog(watcher);
        HashSet<QV_Region>? seen = hasFOW ? [.. FogOfWar.getVisibleRegions(sc.regions, watcher, moving, passing)!] : null;
        foreach (var view in views)
            if (seen == null || seen.Contains(view.region))
                view.removeFOW(withFade);
            else
                view.applyFOW(withFade);
        // Only the owner of a town may see how many units are inside.
        if (watcher != before)
            foreach (var view in views)
                view.structureView?.update();
    }
}
