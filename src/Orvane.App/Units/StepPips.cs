namespace Orvane.App;

/// <summary>A square for each strength point of a unit: full, lost or just refilled.</summary>
sealed class StepPips : Node
{
    const float usual = 9,
        apart = 3;

    QV_Unit? unit;
    int steps,
        most,
        before;

    /// <summary>Shows all strength points as lost, because the unit itself is lost.</summary>
    public bool allLost { get; set; }

    /// <summary>The strength points that the unit had before a battle, so that only those lost in it are shown as lost. Null to show all that
    /// it can have.</summary>
    public int? mostOfUnit { get; set; }

    public void show(QV_Unit? unit)
    {
        this.unit = unit;
        update();
    }

    /// <summary>Shows fixed numbers instead of those of a unit, for example from an earlier moment.</summary>
    public void show(int steps, int most)
    {
        unit = null;
        (this.steps, this.most, before) = (steps, most, steps);
        visible = most > 0;
        relayout();
    }

    public void update()
    {
        (steps, most) = unit is { isCombat: true } ? (unit.stepsCurrent, mostOfUnit ?? unit.stepsMax) : (0, 0);
        before = unit is { stepsBeforeRefill: >= 0 and var last } ? last : steps;
        visible = most > 0;
        relayout();
    }

    protected override Vector2 measureContent(Vector2 room) => new(MathF.Min(most * (usual + apart) - apart, room.X), usual);

    protected override void paint(IPainter painter)
    {
        // If the room is narrow, the squares become smaller and move closer together.
        float each = MathF.Min(usual + apart, (size.X + apart) / most),
            side = each - MathF.Min(apart, each / 4);
        for (int step = 0; step < most; step++)
        {
            var square = new Rect(step * each, (size.Y - side) / 2, side, side);
            if (step < steps && !allLost)
            {
                painter.fill(square, step >= before ? Palette.signal : Palette.paper);
                continue;
            }
            painter.outline(square, 1.5f, Palette.alarm);
            painter.line(new(square.x + 1, square.bottom - 1), new(square.right - 1, square.y + 1), 1.5f, Palette.alarm);
        }
    }
}
