namespace Orvane.App;

/// Units that the pointer carries over the map. A load knows by itself where it may be let go, what that would mean and what shows it.
/// It changes nothing: letting go gives an order.
abstract class MapLoad(Map map) : IUnitLoad
{
    protected Map map { get; } = map;

    public abstract QV_UnitStack units { get; }

    /// Beside the pointer: where they would go, what that means, and why not.
    public LoadTip tip { get; } = new();

    /// Follows the pointer. Null: the load is drawn on the map itself.
    public virtual DraggedStack? picture => null;

    /// Where it comes from on the canvas, when that is on the map.
    public virtual Vector2? origin => null;

    /// Now it is carried: regions may show who would take it.
    public virtual void pickedUp() { }

    /// The pointer has come to this place of the canvas.
    public abstract void over(Vector2 place);

    /// The pointer has left the map for a panel.
    public virtual void leftMap() => tip.visible = false;

    /// False sends it back.
    public abstract bool letGo(Vector2 place);

    /// However it ended: nothing of it stays on the map.
    public virtual void putDown() { }
}
