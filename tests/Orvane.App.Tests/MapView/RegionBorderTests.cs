namespace Orvane.App.Tests;

public class RegionBorderTests
{
    /// <summary>At the edge of the map, borders are long and straight. Rounding them must not cut off the corner of a region.</summary>
    [Fact]
    public void The_rounded_border_of_a_region_reaches_every_corner()
    {
        var map = new OpenWar(OpenWar.withoutWindow(), "Velmar").map;
        Assert.All(map.views, view =>
            Assert.All(view.outline, corner => Assert.True(view.smooth.Min(point => Vector2.Distance(point, corner)) < 4, view.title))
        );
    }
}
