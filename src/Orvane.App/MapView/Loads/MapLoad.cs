namespace Orvane.App;

/// <summary>Units that are dragged over the map. Each kind of load decides where it can be dropped, what that means and how it is shown.
/// Dragging changes nothing, and dropping gives an order.</summary>
abstract class MapLoad(Map map) : IUnitLoad
{
    protected Map map { get; } = map;

    public abstract QV_UnitStack units { get; }

    /// <summary>The text beside the pointer: where the units would go, what that means, or why they cannot.</summary>
    public LoadTip tip { get; } = new();

    /// <summary>The units as they follow the pointer. Null when the load is drawn on the map itself.</summary>
    public virtual DraggedStack? picture => null;

    /// <summary>Where the load comes from, in map coordinates. Null when that is not on the map.</summary>
    public virtual Vector2? origin => null;

    /// <summary>What is at the place where the load would be dropped. The tip leaves it visible.</summary>
    public virtual IEnumerable<Node> landmarks => [];

    /// <summary>Called when the dragging begins. Regions may now show whether they accept the units.</summary>
    public virtual void pickedUp() { }

    /// <summary>Called when the pointer is at this place on the map.</summary>
    public abstract void over(Vector2 place);

    /// <summary>Called when the pointer has left the map for a panel.</summary>
    public virtual void leftMap() => tip.visible = false;

    /// <summary>Drops the units here. False when they must return.</summary>
    public abstract bool letGo(Vector2 place);

    /// <summary>Called when the dragging has ended in any way. Removes everything that the load has shown on the map.</summary>
    public virtual void putDown() { }
}
