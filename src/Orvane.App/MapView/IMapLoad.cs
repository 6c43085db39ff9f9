namespace Orvane.App;

/// Carried over the map by the pointer, besides a march: bought units, reinforcements. Give it to a `Drag` as its load.
interface IMapLoad
{
    /// The region under the pointer is another one now; none beside the map.
    void over(RegionView? view);

    /// False sends it back.
    bool dropOn(RegionView view);
}
