namespace Orvane.App;

/// <summary>The stripes that a phase's screen draws over regions. The screen must clear them when it closes.</summary>
sealed class MapStripes(Map map)
{
    readonly List<RegionView> striped = [];

    public void lay(QV_Region? region, Color color, float degrees = 45)
    {
        if (map.regionViewFor(region) is not { } view)
            return;
        view.setStripes(color, degrees);
        striped.Add(view);
    }

    public void clear()
    {
        foreach (var view in striped)
            view.clearStripes();
        striped.Clear();
    }
}
