namespace Orvane.App.Tests;

public class BandTests
{
    /// <summary>At the edge of the map, borders are long and straight. Rounding them must not cut off the corner of a region.</summary>
    [Fact]
    public void A_band_follows_its_region_into_every_corner()
    {
        var map = new OpenWar(OpenWar.withoutWindow(), "Velmar").map;
        Assert.All(map.views, view =>
            Assert.All(view.outline, corner => Assert.True(view.smooth.Min(point => Vector2.Distance(point, corner)) < 4, view.title))
        );
    }
}
