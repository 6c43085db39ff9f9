namespace Orvane.App;

/// <summary>Units that the pointer carries. Nothing has happened to them yet: the place where they are dropped gives the order.</summary>
interface IUnitLoad
{
    QV_UnitStack units { get; }
}

/// <summary>Units that are dragged from one list to another.</summary>
sealed record UnitLoad(QV_UnitStack units) : IUnitLoad;

/// <summary>The picture of dragged units. A sign across it shows that they cannot be dropped here.</summary>
sealed class DraggedStack : Node
{
    readonly UnitFace face = new(UnitForm.Counter);

    public DraggedStack(QV_UnitStack units)
    {
        size = new(48, 46);
        face.show(units);
        // The tooltip has a box of its own next to the counter. Within the small counter its text would break after every word.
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

    /// <summary>Shows what dropping the units on the entry below the pointer would do.</summary>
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
