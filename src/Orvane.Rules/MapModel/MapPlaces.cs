namespace Orvane.Rules;

static class MapPlaces
{
    /// <summary>What the places hold of the candidates, place by place. Null without places or candidates.</summary>
    public static List<T>? gather<P, T>(IEnumerable<P>? places, List<T>? candidates, Func<P, T, bool> holds)
    {
        if (places is null || candidates is null) return null;
        var left = candidates.FindAll(one => one is not null);
        List<T> found = [];
        foreach (var place in places)
        {
            found.AddRange(left.FindAll(one => holds(place, one)));
            left.RemoveAll(one => holds(place, one));
        }
        return found;
    }
}
