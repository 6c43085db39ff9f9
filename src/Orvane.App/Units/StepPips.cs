namespace Orvane.App;

/// <summary>Shows the strength points of a unit as a row of squares. Lost ones and those that were just refilled look different.</summary>
sealed class StepPips : Node
{
    const float usual = 9,
        apart = 3;

    QV_Unit? unit;
    int steps,
        most,
        before;

    /// <summary>Whether all strength points are shown as lost, because the unit is dead.</summary>
    public bool allLost { get; set; }

    /// <summary>How many strength points the unit had before a battle. Only those that it has lost since are then shown as lost. Null: the
    /// largest number that the unit can have.</summary>
    public int? mostOfUnit { get; set; }

    public void show(QV_Unit? unit)
    {
        this.unit = unit;
        update();
    }

    /// <summary>Shows these numbers and not the present ones of a unit, for example the strength points before a battle.</summary>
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
        // If there is too little room, the squares for the strength points are smaller and closer together.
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
