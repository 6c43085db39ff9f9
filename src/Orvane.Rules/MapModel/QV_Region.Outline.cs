using System.Numerics;

namespace Orvane.Rules;

public partial class QV_Region
{
    public void addZonePoint(Vector3 point) => insertZonePoint(point, zonePointCount());

    public bool insertZonePoint(Vector3 point, int index)
    {
        if (index < 0 || index > zonePointCount()) return false;
        zone = [.. zone.AsSpan(0, index), new Vector2(point.X, point.Y), .. zone.AsSpan(index)];
        return true;
    }

    public bool removeZonePoint(int index)
    {
        if (index < 0 || index >= zonePointCount()) return false;
        zone = [.. zone.AsSpan(0, index), .. zone.AsSpan(index + 1)];
        return true;
    }

    public int zonePointCount() => zone?.Length ?? 0;
    public void clearZonePoint() => zone = null;
}
