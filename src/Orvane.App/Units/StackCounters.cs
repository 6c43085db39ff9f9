namespace Orvane.App;

/// <summary>An entry of a list of units: the face of a stack, small counters for those on board, a price below when it has one.</summary>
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

    // These faces have a ground of their own.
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

    /// <summary>Shown below the face; null without one.</summary>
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

    /// <summary>Why it cannot be had at that price. The entry stays clickable, to be read about.</summary>
    public string refusal
    {
        get;
        set
        {
            field = value;
            writePrice();
        }
    } = "";

    /// <summary>In the upper right corner of a chosen entry: what the choice will do to it.</summary>
    public CounterTag? chosenMark { get; set; }

    /// <summary>Carried units may be let go here.</summary>
    public bool isOffered { get; set; }

    /// <summary>What the list has to say about it, below its name in the tip.</summary>
    public string note { get; set; } = "";

    /// <summary>The units in its ships, each as a small counter beside it.</summary>
    public bool showsLoad { get; init; } = true;

    /// <summary>A list that lets units be pulled out of ships listens to their counters too.</summary>
    public Action<LoadCounter>? loadShown { get; init; }

    /// <summary>After a change of the model.</summary>
    public void update()
    {
        face.update();
        var load = showsLoad ? units.transportedUnits() : new();
        // One that the pointer holds must not vanish without need.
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

/// <summary>The units in a ship, as one small counter beside it.</summary>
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
