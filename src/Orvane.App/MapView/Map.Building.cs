using System.Diagnostics;

namespace Orvane.App;

partial class Map
{
    const int mostPerFrame = 333;

    /// <summary>Builds region by region and lets the loading screen move in between. False: the screen was left meanwhile.</summary>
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
        // Roads lead to where the towns and the armies stand now.
        foreach (var connection in sc.regionsConnections)
            drawWay(connection);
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

    /// <summary>What is written on the map, with the room for its counters.</summary>
    internal IReadOnlyList<MapBlock> blocks { get; private set; } = [];

    /// <summary>Counters, towns and names find their places once: later ones would jump about.</summary>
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

    /// <summary>What all regions may need at once is made before, in the first frames that have
    /// time for it: an army may be lifted in the first second. After a zoom it is made anew.</summary>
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
            // One damaged region must not keep the player from the war.
            StageLog.warn($"The region {region.name} cannot be shown: {problem.Message}");
            return null;
        }
    }

    /// <summary>Borders wander a little, as on a chart; the edge of the chart is straight.</summary>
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

    // The outlines' numbers are rounded in their files: rounded again in their place, neighbours agree.
    static Vector2[] outlineOf(QV_Region region) =>
        [
            .. (region.zone ?? [])
                .Select(point => toChart(region.position + point))
                .Select(point => new Vector2(MathF.Round(point.X, 1), MathF.Round(point.Y, 1))),
        ];

    /// <summary>The model's y goes up, that of the canvas down.</summary>
    public static Vector2 toChart(Vector2 place) => new(place.X, -place.Y);
}
