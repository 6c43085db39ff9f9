namespace Orvane.App;

/// <summary>Stripes that the screen of a phase draws over regions on the map. The screen must remove them when it closes.</summary>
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
