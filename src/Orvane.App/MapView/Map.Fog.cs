namespace Orvane.App;

partial class Map
{
    /// <summary>The side whose view this screen shows; none when only computers play here.</summary>
    public QV_NationSide? watcher { get; private set; }

    public bool hasFOW { get; private set; }

    /// <summary>Somebody else looks at it from now on. Nothing may still pale that only the last one was to see.</summary>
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

    /// <summary>Looks again what the watching side sees. While a stack moves it sees from the region that it passes.</summary>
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
        // Who waits inside a town is told to its owner alone.
        if (watcher != before)
            foreach (var view in views)
                view.structureView?.update();
    }
}
