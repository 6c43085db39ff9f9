namespace Orvane.Rules;

static class Places
{
    /// <summary>Returns the items that are in one of the places, in the order of the places. Items in the same place keep their
    /// order.</summary>
    public static List<T> inside<P, T>(IEnumerable<T> items, IEnumerable<P> places, Func<P, T, bool> holds)
    {
        List<T> left = [.. items],
            found = [];
        foreach (var place in places)
        {
            if (left.Count == 0)
                break;
            var here = left.FindAll(item => holds(place, item));
            if (here.Count == 0)
                continue;
            found.AddRange(here);
            left.RemoveAll(item => holds(place, item));
        }
        return found;
    }
}
