using System.Diagnostics;
using Orvane.Rules;
using Xunit.Abstractions;

namespace Orvane.App.Tests;

/// <summary>Measures how long the map takes to open, and frames in which it moves with 1,000 counters in view. Checks only the number of
/// calls to the graphics card, because times differ between machines.</summary>
public class MapBench(ITestOutputHelper output)
{
    [Fact, Trait("Category", "Slow")]
    public void Panning()
    {
        var stage = new StageRoot(new PictureStore(PathGameData.assetsRoot), GameTheme.theme);
        var hand = new StageHand(stage);
        var watch = Stopwatch.StartNew();
        var war = new OpenWar(hand, "Velmar");
        output.WriteLine($"war read and map up after {watch.ElapsedMilliseconds} ms");

        watch.Restart();
        for (int i = 0; i < 20; i++)
            war.map.updateRegionsAnchors();
        output.WriteLine($"all regions looked at again in {watch.ElapsedMilliseconds / 20f:F1} ms");

        var some = war.region("Osterlee").unitViews[0];
        var chance = new Random(1);
        int there = war.map.regionViews.Sum(view => view!.unitViews.Count);
        for (int i = there; i < 1000; i++)
        {
            var view = new RegionAnchorUnitView(war.map, some.regionView, new RegionAnchorUnit())
            {
                position = new(chance.Next(-390, 390), chance.Next(-230, 230)),
            };
            war.map.counters.add(view);
            view.update(some.units);
        }

        var painter = new FramePainter((Fonts)stage.fonts);
        foreach (float zoom in new[] { 240f, 100 })
        {
            hand.play(() => war.map.moveTo(default, zoom, 0));
            List<double> update = [],
                draw = [];
            for (int frame = 0; frame < 400; frame++)
            {
                war.map.onDragMap(new(frame % 100 < 50 ? 3 : -3, 1));
                stage.pointer.moveTo(new(400 + frame % 200, 400));
                long start = Stopwatch.GetTimestamp();
                stage.update(1 / 60f);
                long middle = Stopwatch.GetTimestamp();
                painter.begin(1600, 900);
                stage.draw(painter);
                painter.end();
                if (frame < 100)
                    continue;
                update.Add(Stopwatch.GetElapsedTime(start, middle).TotalMilliseconds);
                draw.Add(Stopwatch.GetElapsedTime(middle).TotalMilliseconds);
            }
            update.Sort();
            draw.Sort();
            output.WriteLine(
                $"zoom {zoom}: update {update[150]:F2} ms, draw {draw[150]:F2} ms, 95% {update[285]:F2} + {draw[285]:F2}; {painter.triangleCount} triangles in {painter.callCount} calls"
            );
            Assert.InRange(painter.callCount, 1, 100);
        }
    }
}
