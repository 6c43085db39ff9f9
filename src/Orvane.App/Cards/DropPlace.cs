namespace Orvane.App;

/// <summary>An empty place for a card. Its dashed edge is bright while a card can be dropped there.</summary>
sealed class DropPlace : Node
{
    const float dash = 8;
    readonly Label label = new()
    {
        font = Cuts.row,
        wrap = true,
        align = Anchor.top,
    };

    public DropPlace(string text, string? icon = null)
    {
        label.text = text;
        padding = 14;
        children.Add(
            new Column
            {
                gap = 12,
                anchor = Anchor.center,
                children =
                {
                    icon == null ? [] : [Icons.image(icon, 44, Palette.signal).with(anchor: Anchor.top)],
                    label.with(anchor: Anchor.top),
                },
            }
        );
        dragEntered = _ => isUnderCard = true;
        dragLeft = _ => isUnderCard = false;
    }

    public string text
    {
        set => label.text = value;
    }

    /// <summary>Lets the player drop cards anywhere on the panel around this place, because the place itself is small.</summary>
    public void widenTo(Node panel)
    {
        // The place may have moved to the panel of the other side.
        panel.accepts = drag => isInside(panel) && accepts?.Invoke(drag) == true;
        (panel.dropped, panel.dragEntered, panel.dragLeft) = (dropped, dragEntered, dragLeft);
    }

    /// <summary>Whether a card can be dropped here now.</summary>
    public bool isOpen
    {
        get;
        set
        {
            field = value;
            label.color = value ? Palette.paper : Palette.disabledText;
        }
    }

    bool isUnderCard { get; set; }

    protected override bool stopsPointer => true;
    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        painter.roundFill(area, 6, isUnderCard ? Palette.chosenRow : Palette.well);
        paintDashes(painter, area.grow(-1), isUnderCard ? 3 : 2, isOpen ? Palette.signal : Palette.rowLine);
    }

    static void paintDashes(IPainter painter, Rect area, float thick, Color color)
    {
        for (float x = area.x + 4; x < area.right - 4; x += 1.6f * dash)
        {
            float wide = MathF.Min(dash, area.right - 4 - x);
            painter.fill(new(x, area.y, wide, thick), color);
            painter.fill(new(x, area.bottom - thick, wide, thick), color);
        }
        for (float y = area.y + 4; y < area.bottom - 4; y += 1.6f * dash)
        {
            float high = MathF.Min(dash, area.bottom - 4 - y);
            painter.fill(new(area.x, y, thick, high), color);
            painter.fill(new(area.right - thick, y, thick, high), color);
        }
    }
}
