using Orvane.Rules;

namespace Orvane.App.Tests;

public class CameraTests
{
    readonly StageHand hand = OpenWar.withoutWindow();
    readonly Map map;

    public CameraTests() => map = new OpenWar(hand, "Velmar").map;

    [Fact]
    public void thePointUnderThePointerStaysThere()
    {
        hand.play(() => map.moveTo(new(40, 20), 150, 0));
        hand.stage.pointer.moveTo(new(900, 380));
        var held = map.camera.toMap(new(900, 380));
        float before = map.zoom;
        hand.stage.pointer.wheel(5);
        hand.run(1);
        Assert.True(map.zoom < before * .7f);
        near(held, map.camera.toMap(new(900, 380)));

        hand.stage.pointer.press();
        hand.stage.pointer.moveTo(new(700, 500));
        hand.run();
        hand.stage.pointer.release();
        near(held, map.camera.toMap(new(700, 500)));
    }

    [Fact]
    public void keysAndEdgesMoveTheViewUntilTheMapEnds()
    {
        hand.play(() => map.moveTo(default, 100, 0));
        hand.stage.keyboard.press(Keys.D);
        hand.run(.2f);
        hand.stage.keyboard.release(Keys.D);
        float right = map.camera.center.X;
        Assert.True(right > 10);

        hand.stage.pointer.moveTo(new(2, 400));
        hand.run(.2f);
        Assert.True(map.camera.center.X < right - 10);
        hand.run(20);
        float end = map.camera.center.X;
        hand.run(1);
        Assert.Equal(end, map.camera.center.X);
        Assert.True(map.camera.view.x > -800);

        // Who plays with keys has put the pointer aside.
        hand.tap(Keys.N);
        hand.play(() => map.moveTo(Vector2.Zero));
        hand.run(1);
        near(default, map.camera.center);
    }

    /// <summary>Zones and limits follow the window; what was in the middle stays there.</summary>
    [Fact]
    public void anotherWindowKeepsThePlaceAndItsLimits()
    {
        hand.play(() => map.moveTo(new(50, -30), 120, 0));
        hand.stage.resize(2400, 1000);
        hand.run(.1f);
        near(new(50, -30), map.camera.center);
        Assert.Equal(120, map.zoom);
        hand.stage.pointer.moveTo(new(2000, 500));
        hand.run(1);
        near(new(50, -30), map.camera.center);

        hand.play(() => map.resetCamera(0));
        Assert.InRange(map.pMapLOD, 0, .01f);
    }

    [Theory, InlineData(1600, 900), InlineData(2400, 1000), InlineData(1200, 900)]
    public void fromFarthestAwayTheWholeMapIsSeenWithAMargin(int width, int height)
    {
        hand.stage.resize(width, height);
        hand.run(.1f);
        hand.play(() => map.resetCamera(0));
        var (view, chart) = (map.camera.view.size, map.chart.size);
        Assert.InRange(MathF.Min(view.X / chart.X, view.Y / chart.Y), 1.14f, 1.151f);
        near(map.chart.center, map.camera.center);
    }

    /// <summary>The war is opened where it is fought, and there the player finds the map again after the others' moves.</summary>
    [Fact]
    public void thePlayerLooksAtHisFront()
    {
        hand.play(() => map.showFront(0));
        foreach (string name in (ReadOnlySpan<string>)["Sallowfield", "Marrowford", "Brask"])
            Assert.True(map.isInView(map.regionViewFor(map.sc.regions.regionWithName(name))!.position), name);

        var before = map.camera.center;
        hand.play(() => map.leadTo([map.regionViewFor(map.sc.regions.regionWithName("Marrey"))!]));
        hand.run(1);
        Assert.True(Vector2.Distance(before, map.camera.center) > 50);
        hand.play(map.comeBack);
        hand.run(1);
        near(before, map.camera.center);
    }

    /// <summary>Towns, names and the counters that may stand there never hide each other.</summary>
    [Fact]
    public void allThatIsWrittenOnTheMapCanBeRead()
    {
        foreach (var block in map.blocks)
        foreach (var other in map.blocks.Where(other => other != block && !other.words.isEmpty))
        {
            var words = other.words.moved(other.place);
            Assert.True(block.covered(words) < .12f * words.width * words.height, $"at {other.place}, under {block.place}");
        }
    }

    /// <summary>Beside an army there is nearly always room for another that hides nothing.</summary>
    [Theory, InlineData("Iskerry"), InlineData("Sallowfield"), InlineData("Cape Ide"), InlineData("Port Aldane")]
    public void twoArmiesInARegionStandBesideEachOther(string name)
    {
        var view = map.regionViewFor(map.sc.regions.regionWithName(name))!;
        var troops = map.sc.units.Where(unit => unit.nation == view.unitViews[0].units.nation && unit.hasMoveDomain(DomainType.Land));
        map.sc.place(new(troops.Where(unit => !view.unitViews[0].units.contains(unit)).Take(3)), view.region.firstFreeAnchorUnit()!);
        view.updateAnchorsView();
        hand.run(1);
        var size = new Vector2(25, 23);
        Rect[] counters = [.. view.unitViews.Select(counter => new Rect(counter.position - size / 2, size))];
        Assert.Equal(2, counters.Length);
        Assert.True(counters[0].common(counters[1]).isEmpty);
        Assert.All(counters, counter => Assert.InRange(map.blocks.Sum(block => block.hidden(counter)), 0, .12f * size.X * size.Y));
    }

    /// <summary>In both wars and both languages: a fleet half on the coast would
    /// look like an army, and nobody reads a name that runs ashore.</summary>
    [Theory]
    [InlineData("Tutorial", SystemLanguage.English), InlineData("Tutorial", SystemLanguage.French)]
    [InlineData("MarrowLine", SystemLanguage.English), InlineData("MarrowLine", SystemLanguage.French)]
    public void shipsAndTheNamesOfSeasKeepOffTheCoast(string war, SystemLanguage language)
    {
        LocalizeManager.seat(new(language));
        var map = new OpenWar(war, OpenWar.withoutWindow(), "Velmar").map;
        Vector2[][] lands = [.. map.views.Where(view => view.isLand).Select(view => view.outline)];
        foreach (var block in map.blocks.Where(block => !block.isLand))
        {
            var box = (block.isSeaName ? block.words : block.counters).grow(-2).moved(block.place);
            for (float x = 0; x <= 1; x += .1f)
            for (float y = 0; y <= 1; y += .25f)
                Assert.DoesNotContain(lands, land => Outline.contains(land, box.corner + box.size * new Vector2(x, y)));
        }
    }

    /// <summary>Where a way leads over the border at a name or a counter, its mark stands a little farther along.</summary>
    [Fact]
    public void theWaysOutOfAChosenRegionAreSeenBesideNamesAndCounters()
    {
        foreach (var region in map.regionViews.OfType<RegionView>().Where(region => region.isLand))
        {
            region.setChosen(true);
            foreach (var mark in map.crossings.children.OfType<IconDisc>())
            {
                var size = new Vector2(24 * Terrain.pixel);
                float hidden = map.regionViews.Sum(other => other!.covered(new(mark.position - size / 2, size)));
                Assert.True(hidden < .25f * size.X * size.Y, $"a way out of {region.region.name} at {mark.position}");
            }
            region.setChosen(false);
        }
    }

    [Fact]
    public void aSmallMapNeverTurnsTheZoomAround()
    {
        map.chart = new(-20, -20, 40, 40);
        hand.stage.resize(1500, 900);
        hand.run();
        Assert.Equal(Map.zoomMapMin, SharedData.zoomMapMax);
        Assert.Equal(1, map.pMapLOD);
        hand.stage.pointer.wheel(3);
        hand.run(1);
        Assert.Equal(Map.zoomMapMin, map.zoom);
    }

    static void near(Vector2 wanted, Vector2 found) => Assert.True(Vector2.Distance(wanted, found) < .5f, $"{found} instead of {wanted}");
}
