namespace Orvane.App;

/// <summary>A square for each step: full, lost, or just refilled.</summary>
sealed class StepPips : Node
{
    const float usual = 9,
        apart = 3;

    QV_Unit? unit;
    int steps,
        most,
        before;

    /// <summary>All look lost: the unit is gone, whatever it had.</summary>
    public bool allLost { get; set; }

    public void show(QV_Unit? unit)
    {
        this.unit = unit;
        update();
    }

    /// <summary>As it was at some other moment.</summary>
    public void show(int steps, int most)
    {
        unit = null;
        (this.steps, this.most, before) = (steps, most, steps);
        visible = most > 0;
        relayout();
    }

    public void update()
    {
        (steps, most) = unit is { isCombat: true } ? (unit.stepsCurrent, unit.stepsMax) : (0, 0);
        before = unit is { stepsBeforeRefill: >= 0 and var last } ? last : steps;
        visible = most > 0;
        relayout();
    }

    protected override Vector2 measureContent(Vector2 room) => new(MathF.Min(most * (usual + apart) - apart, room.X), usual);

    protected override void paint(IPainter painter)
    {
        // Many steps in a narrow place stand closer together.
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
