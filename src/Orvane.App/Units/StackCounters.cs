namespace Orvane.App;

/// <summary>An entry in a list of units. It shows a unit or a stack, a small counter for units aboard it, and its price if it is for
/// sale.</summary>
sealed class StackCounters : Control
{
    static readonly ControlStyle tile = new()
    {
        normal = new Framed(Palette.well, Palette.rowLine),
        hover = new Framed(Palette.hoverRow, Palette.keyline),
        pressed = new Framed(Palette.pressed, Palette.keyline),
        chosen = new Framed(Palette.chosenRow, Palette.signal, 2),
        text = Palette.paper,
        height = 0,
        gap = 0,
        pack = 0,
        padding = default,
    };

    // The style for units in the list whose picture already has a background, so that none is drawn behind it.
    static readonly ControlStyle bare = tile with
    {
        normal = null,
        hover = new Ring(Palette.keyline, 2, 5, 2),
        pressed = null,
        chosen = new Ring(Palette.signal, 3, 6, 3),
    };

    readonly Label priceText = new() { font = Cuts.row.sized(19) };
    readonly Row priceBar;
    LoadCounter? load;

    public StackCounters(QV_UnitStack units, UnitForm form = UnitForm.Tile)
    {
        face = new(form);
        look = form is UnitForm.Battle or UnitForm.Counter ? bare : tile;
        priceBar = new()
        {
            stretch = Stretch.Width,
            height = 35,
            pack = .5f,
            gap = 7,
            visible = false,
            children = { Icons.image("gold", 17), priceText },
        };
        children.Add(new Column { children = { face, priceBar } });
        tipContent = () => UnitTips.of(this.units, note);
        face.show(units);
    }

    public UnitFace face { get; }

    public QV_UnitStack units => face.units;

    /// <summary>The price of the units, shown below them. Null if they are not for sale.</summary>
    public int? price
    {
        get;
        set
        {
            field = value;
            priceBar.visible = value != null;
            writePrice();
        }
    }

    /// <summary>The reason why the player cannot buy the units, shown beside the price. Empty if they can be bought. The player can click
    /// the entry in both cases, to read more about the units.</summary>
    public string refusal
    {
        get;
        set
        {
            field = value;
            writePrice();
        }
    } = "";

    /// <summary>Whether the units have been removed from the list. Their place then stays empty, so that a second click at the same place
    /// cannot hit other units.</summary>
    public bool isGone
    {
        get;
        set
        {
            field = value;
            children[0].alpha = value ? 0 : 1;
            touchable = !value;
            chosen &= !value;
        }
    }

    public override bool canFocus => !isGone;

    /// <summary>An icon that is shown on the entry while it is chosen. It shows what will happen to the chosen units.</summary>
    public CounterTag? chosenMark { get; set; }

    /// <summary>Whether the entry is highlighted, because the units that the player drags can be dropped on it.</summary>
    public bool isOffered { get; set; }

    /// <summary>A text about the units, which the tooltip shows below their name.</summary>
    public string note { get; set; } = "";

    /// <summary>Whether units aboard a ship are shown as a small counter beside that of the ship.</summary>
    public bool showsLoad { get; init; } = true;

    /// <summary>Called when a counter for units aboard a ship has been created. The list can then let the player drag it.</summary>
    public Action<LoadCounter>? loadShown { get; init; }

    /// <summary>Updates the entry. Call this after something has changed in the war.</summary>
    public void update()
    {
        face.update();
        var load = showsLoad ? units.transportedUnits() : new();
        // Keeps the old counter if the same units are aboard, because the player may be dragging it.
        if (this.load?.units == load)
            return;
        this.load?.remove();
        this.load = load.isEmpty ? null : new(load);
        if (this.load == null)
            return;
        face.counters.add(this.load);
        loadShown?.Invoke(this.load);
    }

    protected override void appeared()
    {
        base.appeared();
        update();
    }

    protected override void paint(IPainter painter)
    {
        face.alpha = isEnabled ? 1 : .45f;
        var (ground, ink) =
            refusal != "" ? (Palette.hex(0x3A2A26), Palette.alarm)
            : chosen ? (Palette.signal, Palette.ink)
            : (Palette.raised, Palette.paper);
        (priceBar.surface, priceBar.color) = (new Flat(ground), ink);
        base.paint(painter);
    }

    protected override void paintOver(IPainter painter)
    {
        if (isOffered)
            painter.outline(area, 3, Palette.signal);
        if (chosen && chosenMark is { } mark)
        {
            var corner = new Rect(size.X - 24, 0, 24, 24);
            painter.fill(corner, mark.fill);
            if (stage!.pictures.get(mark.icon) is { } icon)
                painter.picture(icon, corner.grow(-4), Palette.ink);
        }
        base.paintOver(painter);
    }

    void writePrice() => priceText.text = refusal == "" ? $"{price}" : $"{price} <size=14>{refusal}</size>";
}

/// <summary>A small counter for units aboard a ship. It is beside the counter of the ship.</summary>
sealed class LoadCounter : Node
{
    public LoadCounter(QV_UnitStack load)
    {
        units = load;
        size = new(30, 28);
        anchor = Anchor.bottom;
        var face = new UnitFace(UnitForm.Counter) { scale = new(.6f), pivot = Anchor.topLeft };
        face.show(load);
        children.Add(face);
    }

    public QV_UnitStack units { get; }
}
