namespace Orvane.App;

/// <summary>Units that the player drags over the map. Each subclass decides where they can be dropped, what happens then, and how that is
/// shown. Nothing changes in the war before they are dropped.</summary>
abstract class MapLoad(Map map) : IUnitLoad
{
    protected Map map { get; } = map;

    public abstract QV_UnitStack units { get; }

    /// <summary>The text beside the pointer, which says what would happen if the units were dropped now.</summary>
    public LoadTip tip { get; } = new();

    /// <summary>A picture of the units beside the pointer. Null if the map itself shows where they go.</summary>
    public virtual DraggedStack? picture => null;

    /// <summary>The place from which the units are dragged, in map units. Null if they come from a panel.</summary>
    public virtual Vector2? origin => null;

    /// <summary>The counters and the town in the region under the pointer. The text beside the pointer should not cover them.</summary>
    public virtual IEnumerable<Node> landmarks => [];

    /// <summary>Called when the player begins to drag the units. The regions can then show whether they accept them.</summary>
    public virtual void pickedUp() { }

    /// <summary>Called when the pointer has moved to another place on the map.</summary>
    public abstract void over(Vector2 place);

    /// <summary>Called when the pointer has left the map and is over a panel.</summary>
    public virtual void leftMap() => tip.visible = false;

    /// <summary>Called when the player drops the units at this place. Returns false if they cannot be there and must go back.</summary>
    public abstract bool letGo(Vector2 place);

    /// <summary>Called when the dragging has ended, whether or not the units were dropped. Removes everything that was shown on the map for
    /// it.</summary>
    public virtual void putDown() { }
}
