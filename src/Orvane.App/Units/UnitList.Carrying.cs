namespace Orvane.App;

// Lets the player drag units out of the list and into it. If the list is wider than its room, the player can also drag the list to scroll
// it.
partial class UnitList
{
    Vector2 pressedAt,
        offsetBefore;
    bool hasScrolled;

    /// <summary>Called when the player begins to drag units out of the list. Returns the `Drag` object: from `carry` if the units can be
    /// dropped on other lists, or from `map.march` if they can be dropped on the map. If this or its result is null, the units cannot be
    /// dragged.</summary>
    public Func<QV_UnitStack, Drag?>? lifted { get; set; }

    /// <summary>Returns whether the dragged units can be dropped at this place in the list. The second argument is the entry under the
    /// pointer, or null if there is none.</summary>
    public Func<QV_UnitStack, StackCounters?, bool>? welcomes { get; set; }

    /// <summary>Called when the player has dropped units on the list. Give the order here. The list must be filled again when the order has
    /// been carried out.</summary>
    public Action<QV_UnitStack, StackCounters?>? taken { get; set; }

    /// <summary>Returns a title and a text about the entry under the pointer. They say what would happen if the dragged units were dropped
    /// on it.</summary>
    public Func<QV_UnitStack, StackCounters, (string title, string words)?>? explains { get; set; }

    /// <summary>Lets the player drag these units to another list of units.</summary>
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

    void holdOn(Press press) => (pressedAt, offsetBefore, hasScrolled) = (stage!.pointer.at, view.offset, false);

    /// <summary>Called when the player begins to drag in the row. If the pointer moves up or down, the units are dragged out of the row. If
    /// it moves sideways, the row is scrolled and null is returned.</summary>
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

    /// <summary>Whether the pointer has left the row at the top or at the bottom. Then the player wants to drag the units, even if the
    /// movement began sideways and has scrolled the row.</summary>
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
