using System.Diagnostics;

namespace Orvane.App;

partial class Map
{
    const int mostPerFrame = 333;

    /// <summary>Builds the map. Pauses from time to time so that the loading screen stays in motion. False if the player has left before
    /// the map was complete.</summary>
    public async Task<bool> construct(Action<float>? progress = null)
    {
        var regions = sc.regions.regions;
        progress?.Invoke(.1f);

        pRegionViews = new RegionView?[regions.Length];
        Vector2[][] plain = [.. regions.Select(outlineOf)];
        var outlines = roughened(plain);
        var borders = Border.between(outlines);
        var timer = Stopwatch.StartNew();
        for (int i = 0; i < regions.Length; i++)
        {
            if (stage != null && timer.ElapsedMilliseconds > Math.Max(mostPerFrame, stage.fullFrame))
            {
                if (!await stage.clock.wait(0, this))
                    return false;
                progress?.Invoke(MathF.Max(.1f, i / (float)regions.Length));
                timer.Restart();
            }
            pRegionViews[i] = build(regions[i], plain[i], outlines[i]);
        }
        foreach (var border in borders)
            lines.Add(new(this, border));
        measureChart();
        frameChart();
        foreach (var view in views)
            view.updateAnchorsView();
        giveRoom();
        // Roads are drawn last, because they lead to towns and counters, whose places have only just been found.
        updateWays();
        foreach (var view in views)
            view.keepNameOffWays();
        isLoaded = true;
        fitToWindow();
        updateFOW(false);
        showFront(0).unawaited();
        onMapLoaded?.Invoke();
        progress?.Invoke(1);
        return true;
    }

    /// <summary>The areas that names, towns and counters take on the map. They must not overlap.</summary>
    internal IReadOnlyList<MapBlock> blocks { get; private set; } = [];

    /// <summary>Finds places for all counters, towns and names, so that they do not cover each other. This happens only once, because they
    /// should not move during the war.</summary>
    void giveRoom()
    {
        stage?.layout();
        RegionView[] all = [.. views];
        blocks = [.. all.SelectMany(view => view.blocks())];
        Typesetter.arrange(blocks);
        foreach (var view in all)
            view.gather();
    }

    int foreseen;

    /// <summary>Prepares the coloured marks of some regions. Called in every frame, and uses only the time that is left in it. When the
    /// player picks up an army, all regions need their marks at once, and preparing them only then would be too slow.</summary>
    void foresee()
    {
        for (int i = 0; i < pRegionViews.Length && !stage!.isFrameFull; i++)
        {
            foreseen = (foreseen + 1) % pRegionViews.Length;
            pRegionViews[foreseen]?.foresee();
        }
    }

    RegionView? build(QV_Region region, Vector2[] plain, Vector2[] outline)
    {
        try
        {
            return outline.Length < 3 ? null : new(this, region, plain, outline);
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            // A region with damaged data is left out, because the player should still be able to play the war.
            StageLog.warn($"The region {region.name} cannot be shown: {problem.Message}");
            return null;
        }
    }

    /// <summary>Makes the borders between regions a little uneven, so that they look drawn by hand. The edge of the map stays
    /// straight.</summary>
    static Vector2[][] roughened(Vector2[][] outlines)
    {
        HashSet<(Vector2, Vector2)> edges = [];
        foreach (var outline in outlines)
            for (int i = 0; i < outline.Length; i++)
                edges.Add((outline[i], outline[(i + 1) % outline.Length]));
        return
        [
            .. outlines.Select(outline =>
                Enumerable
                    .Range(0, outline.Length)
                    .SelectMany(i =>
                    {
                        Vector2 from = outline[i],
                            to = outline[(i + 1) % outline.Length];
                        return edges.Contains((to, from)) ? Outline.roughen([from, to], 3.5f, .13f, closed: false)[..^1] : [from];
                    })
                    .ToArray()
            ),
        ];
    }

    // Returns the outline of a region in map coordinates. They are rounded, because the numbers in the files are not exact, and
    // neighbouring regions must have exactly the same points on their common border.
    static Vector2[] outlineOf(QV_Region region) =>
        [
            .. (region.zone ?? [])
                .Select(point => toChart(region.position + point))
                .Select(point => new Vector2(MathF.Round(point.X, 1), MathF.Round(point.Y, 1))),
        ];

    /// <summary>Converts a place from the coordinates of the rules, where y points up, to those of the map, where y points down.</summary>
    public static Vector2 toChart(Vector2 place) => new(place.X, -place.Y);
}
