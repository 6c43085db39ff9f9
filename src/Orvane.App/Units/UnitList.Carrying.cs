namespace Orvane.App;

// Pulling units out, letting them go here, and pulling the list itself along.
partial class UnitList
{
    Vector2 pressedAt,
        offsetBefore;
    bool hasScrolled;

    /// <summary>What the pointer carries away when these units are pulled; null or
    /// without it they stay. `carry` suits other lists, `map.march` the map.</summary>
    public Func<QV_UnitStack, Drag?>? lifted { get; set; }

    /// <summary>Whether carried units may be let go here: on an entry, or beside all of them.</summary>
    public Func<QV_UnitStack, StackCounters?, bool>? welcomes { get; set; }

    /// <summary>They were let go. Give the order; once it is carried out, show the list anew.</summary>
    public Action<QV_UnitStack, StackCounters?>? taken { get; set; }

    /// <summary>What letting carried units go on an entry would mean, or why it cannot be: a title and its reason.</summary>
    public Func<QV_UnitStack, StackCounters, (string title, string words)?>? explains { get; set; }

    /// <summary>Units on their way to another list.</summary>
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

    /// <summary>Pulled upwards or downwards they leave the row, sideways they take the row along.</summary>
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

    /// <summary>Whoever heads straight for the far side of the map starts almost level: past the row's edge it was no scrolling.</summary>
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
