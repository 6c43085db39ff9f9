namespace Orvane.App;

/// <summary>Shows a unit, or a stack with its most important unit in front. It is used everywhere except on the map. It shows the state at
/// the time of the last `update`.</summary>
sealed partial class UnitFace : Node
{
    static readonly Font names = new(15.5f, FontWeight.Bold, FontWidth.Condensed),
        numbers = new(17, FontWeight.Bold, FontWidth.Condensed);

    const float nameHigh = 21;

    readonly StepPips steps = new();
    readonly Label unitName = new()
    {
        font = names,
        overflow = Overflow.Shrink,
        height = nameHigh,
        align = Anchor.left,
    };
    readonly Line strengths,
        others;

    public UnitFace(UnitForm form = UnitForm.Tile)
    {
        this.form = form;
        color = Palette.paper;
        counters = new() { gap = 5, children = { counter } };
        strengths = form == UnitForm.Battle ? new Column { gap = -2 } : new Row { gap = 12 };
        others = form == UnitForm.Battle ? new Column() : new Row { gap = 12 };
        switch (form)
        {
            case UnitForm.Counter:
                size = new(48, 46);
                children.Add(counters);
                break;
            case UnitForm.Line:
                height = 50;
                padding = (10, 0);
                children.Add(beside());
                break;
            case UnitForm.Battle:
                size = new(BattleUnitView.wide, BattleUnitView.high);
                children.Add(inBattle());
                break;
            default:
                size = form switch
                {
                    UnitForm.ForSale => new(116, 128),
                    UnitForm.Small => new(104, 106),
                    _ => new(116, 148),
                };
                children.Add(below());
                break;
        }
    }

    public UnitForm form { get; }
    public QV_UnitStack units { get; private set; } = new();
    public CounterFace counter { get; } = new() { side = SideLook.neutral };

    /// <summary>The row that contains the counter of the unit and the small counter for units aboard it.</summary>
    public Row counters { get; }

    /// <summary>Whether the strength on land, at sea or in the air is shown. `None` shows the one that is most important for the
    /// unit.</summary>
    public DomainType domain { get; set; }

    /// <summary>Whether the unit attacks or defends in a battle. Only the strength for that is shown.</summary>
    public BattleRole role { get; set; } = BattleRole.Attacker;

    /// <summary>Whether the units are shown as dead, whatever has become of them since.</summary>
    public bool showsAsDead { get; set; }

    /// <summary>How many strength points the unit had at the beginning of the battle. Only those that it has lost since are then shown as
    /// lost.</summary>
    public int mostSteps
    {
        init => steps.mostOfUnit = value;
    }

    public void show(QV_Unit unit) => show(new QV_UnitStack(unit));

    public void show(QV_UnitStack units)
    {
        this.units = units;
        update();
    }

    /// <summary>Updates the numbers and icons. Call this after something has changed in the war.</summary>
    public void update()
    {
        if (units.unitInFront is not { } unit)
            return;
        StackFace.dressOpenly(counter, units, isGone, stage?.pictures);
        unitName.text = L.str(unit.shortName);
        steps.allLost = isGone;
        steps.show(unit);
        var element = domain == DomainType.None ? UnitNumbers.domainOf(unit) : domain;
        if (form == UnitForm.Battle)
        {
            fill(strengths, (role == BattleRole.Defender ? "defence" : "attack", UnitNumbers.markedStrength(unit, element, role)));
            fill(others, ("morale", UnitNumbers.morale(unit)));
            showFate();
            return;
        }
        fill(
            strengths,
            ("attack", UnitNumbers.markedStrength(unit, element, BattleRole.Attacker)),
            ("defence", UnitNumbers.markedStrength(unit, element, BattleRole.Defender))
        );
        fill(others, ("morale", UnitNumbers.morale(unit)), ("move", UnitNumbers.moves(unit)));
    }

    bool isGone => showsAsDead || units.toUnit().TrueForAll(unit => unit.isDead);

    protected override void appeared() => update();

    static void fill(Line place, params ReadOnlySpan<(string icon, UnitNumber? number)> all)
    {
        place.children.clear();
        foreach (var (icon, number) in all)
            if (number is { } shown)
                place.add(
                    new Row
                    {
                        gap = 6,
                        minWidth = 32,
                        children =
                        {
                            Icons.image(icon, 14, Palette.secondary),
                            new Label(shown.text) { font = numbers, color = shown.color },
                        },
                    }
                );
    }

    Column below()
    {
        // If the name is long, it is written in two lines.
        (unitName.height, unitName.minHeight, unitName.align) = (float.NaN, nameHigh, Anchor.center);
        var all = new Column
        {
            stretch = Stretch.Both,
            padding = new(5, 11, 5, 4),
            gap = -1,
            children = { counters, new Space(form == UnitForm.Small ? 3 : 6), unitName },
        };
        if (form != UnitForm.Small)
            all.children.Add(strengths);
        if (form == UnitForm.Tile)
            all.children.Add([others, new Space(4)]);
        if (form != UnitForm.ForSale)
            all.children.Add([new Space(form == UnitForm.Small ? 4 : 2), steps]);
        foreach (var part in all.children)
            part.anchor = Anchor.top;
        return all;
    }

    Row beside()
    {
        const float scale = .72f;
        counter.scale = new(scale);
        counter.anchor = counter.pivot = Anchor.topLeft;
        // A scaled node keeps its full place in a row. The margins take away what the smaller counter does not need, so that the counter for
        // units aboard follows directly, and the name after both.
        counter.margin = new(0, 0, counter.width * (scale - 1), counter.height * (scale - 1));
        return new()
        {
            anchor = Anchor.left,
            gap = 10,
            children =
            {
                counters,
                new Column { children = { unitName, steps } },
            },
        };
    }
}
