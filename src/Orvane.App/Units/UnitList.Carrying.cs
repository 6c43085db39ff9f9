namespace Orvane.App;

// Dragging: units out of the list and into it, or the list itself to scroll it.
partial class UnitList
{
    Vector2 pressedAt,
        offsetBefore;
    bool hasScrolled;

    /// <summary>Returns what the pointer carries when the player drags these units. If this is null, or returns null, they stay. Use
    /// `carry` for dragging to other lists, and `map.march` for dragging to the map.</summary>
    public Func<QV_UnitStack, Drag?>? lifted { get; set; }

    /// <summary>Whether dragged units may be dropped here. The entry is null if they would be dropped next to all entries.</summary>
    public Func<QV_UnitStack, StackCounters?, bool>? welcomes { get; set; }

    /// <summary>Called when units have been dropped. Give the order, and fill the list again when it has been carried out.</summary>
    public Action<QV_UnitStack, StackCounters?>? taken { get; set; }

    /// <summary>Returns a title and a text for the tooltip: what dropping the dragged units on the entry would
    /// do, or why that is not possible.</summary>
    public Func<QV_UnitStack, StackCounters, (string title, string words)?>? explains { get; set; }

    /// <summary>Lets the pointer carry units to another list.</summary>
    public static Drag carry(QV_UnitStack units)
    {
        var picture = new DraggedStack(units);
        return new(new UnitLoad(units))
        {
            ghost = picture,
            moved = drag =>
            {
                picture.allowed = drag.target != null;
                picture.explain(drag);
            },
        };
    }

    internal (string title, string words)? explain(QV_UnitStack carried, StackCounters entry) =>
        entry.units.containsAtLeastOne(carried) ? null : explains?.Invoke(carried, entry);

    void holdOn() => (pressedAt, offsetBefore, hasScrolled) = (stage!.pointer.at, view.offset, false);

    /// <summary>A drag upwards or downwards takes the units out of the row; a drag sideways scrolls the row,
    /// if it is too long for its room.</summary>
    Drag? lift(QV_UnitStack units)
    {
        var pull = stage!.pointer.at - pressedAt;
        if (view.farthest.X > 0 && MathF.Abs(pull.X) > MathF.Abs(pull.Y) && !isPulledOut)
        {
            hasScrolled = true;
            return null;
        }
        if (hasScrolled)
            view.scrollTo(offsetBefore, .2f);
        hasScrolled = false;
        return lifted?.Invoke(chosen is { isEmpty: false } several && choice == UnitChoice.Several ? several : units);
    }

    /// <summary>Whether the pointer has left the row at the top or bottom. A drag to the far side of the map starts almost horizontally, so
    /// a drag that looked like scrolling then takes the units after all.</summary>
    bool isPulledOut => view.ownPoint(stage!.pointer.at).Y is var y && (y < 0 || y > view.size.Y);

    void scrollAlong()
    {
        if (!hasScrolled || stage!.pointer.held?.isInside(this) != true)
            return;
        if (isPulledOut)
            stage.pointer.pullAgain();
        else
            view.scrollTo(offsetBefore - (stage.pointer.at - pressedAt) / stage.scale);
    }

    bool mayTake(Drag drag, StackCounters? entry) =>
        drag.load is IUnitLoad { units: { isEmpty: false } carried }
        && entry?.units.containsAtLeastOne(carried) != true
        && (entry != null || !units.contains(carried))
        && welcomes?.Invoke(carried, entry) == true;

    bool take(Drag drag, StackCounters? entry)
    {
        if (!mayTake(drag, entry) || drag.load is not IUnitLoad load)
            return false;
        taken?.Invoke(load.units, entry);
        return true;
    }
}
