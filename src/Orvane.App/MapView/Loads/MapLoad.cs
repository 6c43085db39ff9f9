namespace Orvane.App;

/// <summary>Units that the pointer carries over the map. A load knows by itself where it may be let go,
/// what that would mean and what shows it. It changes nothing: letting go gives an order.</summary>
abstract class MapLoad(Map map) : IUnitLoad
{
    protected Map map { get; } = map;

    public abstract QV_UnitStack units { get; }

    /// <summary>Beside the pointer: where they would go, what that means, and why not.</summary>
    public LoadTip tip { get; } = new();

    /// <summary>Follows the pointer. Null: the load is drawn on the map itself.</summary>
    public virtual DraggedStack? picture => null;

    /// <summary>Where it comes from on the canvas, when that is on the map.</summary>
    public virtual Vector2? origin => null;

    /// <summary>Now it is carried: regions may show who would take it.</summary>
    public virtual void pickedUp() { }

    /// <summary>The pointer has come to this place of the canvas.</summary>
    public abstract void over(Vector2 place);

    /// <summary>The pointer has left the map for a panel.</summary>
    public virtual void leftMap() => tip.visible = false;

    /// <summary>False sends it back.</summary>
    public abstract bool letGo(Vector2 place);

    /// <summary>However it ended: nothing of it stays on the map.</summary>
    public virtual void putDown() { }
}
