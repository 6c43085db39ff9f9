namespace Orvane.App.Tests;

public class BandTests
{
    /// <summary>Where the chart ends, borders are long and straight: rounding them must not cost the region its corner.</summary>
    [Fact]
    public void aBandFollowsItsRegionIntoEveryCorner()
    {
        var map = new OpenWar(OpenWar.withoutWindow(), "Velmar").map;
        Assert.All(map.views, view =>
            Assert.All(view.outline, corner => Assert.True(view.smooth.Min(point => Vector2.Distance(point, corner)) < 4, view.title))
        );
    }
}
