namespace Orvane.App;

/// <summary>Units that the player is dragging. Nothing happens to them before they are dropped.</summary>
interface IUnitLoad
{
    QV_UnitStack units { get; }
}

/// <summary>Units that are dragged from one list to another.</summary>
sealed record UnitLoad(QV_UnitStack units) : IUnitLoad;

/// <summary>The picture of the units that the player is dragging. It is crossed out while they cannot be dropped.</summary>
sealed class DraggedStack : Node
{
    readonly UnitFace face = new(UnitForm.Counter);

    public DraggedStack(QV_UnitStack units)
    {
        size = new(48, 46);
        face.show(units);
        // The text has an area of its own beside the counter. Within the narrow counter, each word would be on a line of its own.
        children.Add([
            face,
            new Node
            {
                size = new(360, 200),
                position = new(66, 8),
                children = { words },
            },
        ]);
    }

    readonly LoadTip words = new();

    public bool allowed { get; set; } = true;

    /// <summary>Shows beside the pointer what would happen if the units were dropped on the entry under it.</summary>
    public void explain(Drag drag)
    {
        StackCounters? entry = null;
        UnitList? list = null;
        for (var node = stage?.pointer.top; node != null && list == null; node = node.parent)
            (entry, list) = (entry ?? node as StackCounters, node as UnitList);
        var said = entry == null ? null : list?.explain(((IUnitLoad)drag.load!).units, entry);
        words.visible = said != null;
        if (said is var (title, reason))
            words.show(title, null, !allowed, reason);
    }

    protected override void paintOver(IPainter painter)
    {
        if (allowed)
            return;
        painter.disc(area.center, 15, Palette.ink);
        painter.ring(area.center, 13, 4, Palette.alarm);
        painter.line(area.center - new Vector2(8, -8), area.center + new Vector2(8, -8), 4, Palette.alarm);
    }
}
