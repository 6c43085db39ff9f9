namespace Orvane.App;

partial class Map
{
    /// <summary>The side from whose point of view the map is shown. Null when nobody at this device takes part in the war any
    /// more.</summary>
    public QV_NationSide? watcher { get; private set; }

    /// <summary>Returns the player from whose point of view the map is shown.</summary>
    public Func<QV_Player?> viewer { get; init; }

    // The side that `watcher` becomes when the map is updated next.
    QV_NationSide? nextWatcher => sc.currentGameWatcher(alive: true) == null ? null : viewer()?.nationSide;

    public bool hasFOW { get; private set; }

    /// <summary>Shows the map from the point of view of the player who has just taken the seat at this screen. The fog of war appears at
    /// once. If it faded in, the new player could see secrets of the previous one for a moment.</summary>
    public void turnToWatcher()
    {
        if (!isLoaded || !mayRead || watcher == nextWatcher)
            return;
        putDown();
        unSelectUnit();
        clearRegionsState();
        updateFOW(false);
        updateRegionsAnchors();
        leftAt = null;
        showFront(0).unawaited();
    }

    /// <summary>Updates which regions the player can see. While a stack moves, it can also see from the region that it is
    /// `passing`.</summary>
    public void updateFOW(bool withFade, QV_UnitStack? moving = null, QV_Region? passing = null)
    {
        var before = watcher;
        watcher = nextWatcher;
        hasFOW = sc.isInFog(watcher);
        HashSet<QV_Region>? seen = hasFOW ? [.. FogOfWar.getVisibleRegions(sc.regions, watcher, moving, passing)!] : null;
        foreach (var view in views)
            if (seen == null || seen.Contains(view.region))
                view.removeFOW(withFade);
            else
                view.applyFOW(withFade);
        // The signs of all towns change when another player looks at the map, because only the owner may see how many units are in a town.
        if (watcher != before)
            foreach (var view in views)
                view.structureView?.update();
    }
}
