namespace Orvane.App;

// Shows a unit in a battle. A strip at one edge has the pattern of its side. If the unit is lost or in panic, a band across its picture
// says so.
partial class UnitFace
{
    const float hoist = 9;

    readonly Image figure = new()
    {
        isIcon = true,
        size = new(58, 54),
        padding = 4,
    };
    readonly Row fate = new()
    {
        gap = 6,
        pack = .5f,
        size = new(0, 24),
        stretch = Stretch.Width,
        anchor = Anchor.left,
        surface = new Flat(Palette.alarm),
        color = Palette.ink,
        visible = false,
    };

    // Small icons for the state of the unit. They are at the lower edge of its picture, the first one at the right.
    readonly Row marks = new()
    {
        position = new(5, 40),
        size = new(62, 22),
        pack = 1,
        gap = -3,
    };
    Sketch? edge;
    Column? standing;

    /// <summary>Whether the coloured strip is at the right edge of the unit. That is so for the defender, whose units are on the
    /// right.</summary>
    public bool isOnTheRight { get; init; }

    /// <summary>Whether the name is written in two lines with large letters. This is used in a narrow window, where the whole battlefield
    /// is drawn so small that the usual letters could not be read.</summary>
    public bool isTall
    {
        set
        {
            const float letters = 20;
            size = new(BattleUnitView.wide, value ? BattleUnitView.tall : BattleUnitView.high);
            unitName.font = value ? names.sized(letters) : names;
            unitName.height = value ? 2 * letters + 5 : nameHigh;
            (unitName.wrap, unitName.lineHeight) = (value, value ? 1 : 0);
        }
    }

    /// <summary>Whether the player is just choosing a unit. Panic is then shown by a small icon and not by a band across the picture, so
    /// that the numbers can be read.</summary>
    public bool isOnOffer
    {
        get;
        set
        {
            field = value;
            showFate();
        }
    }

    Node inBattle()
    {
        // Large ships have many strength points. They are drawn smaller here, so that all of them fit beside the coloured strip.
        steps.maxWidth = 46;
        var figures = new Row
        {
            gap = 8,
            children =
            {
                figure,
                new Column { gap = -2, children = { strengths, others, new Space(5), steps } },
            },
        };
        standing = new()
        {
            stretch = Stretch.Both,
            padding = new(6, 7, 5, 0),
            children = { figures, unitName },
        };
        return new Node { stretch = Stretch.Both, children = { standing, marks, fate } };
    }

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        if (form != UnitForm.Battle)
            return;
        painter.roundFill(area, 3, Palette.edge);
        painter.fill(area.grow(-1.5f), Palette.panel);
        edge?.paint(painter);
    }

    static IEnumerable<string> marksOf(QV_Unit unit)
    {
        if (unit.isInPanic)
            yield return "panic";
        // Shows an icon if there are units aboard the ship, because they die with it.
        if (unit.transportedUnits is { isEmpty: false } aboard)
            yield return aboard.hasLeader(true) ? "leader" : "load";
        if (unit.destroyAfterAttack)
            yield return Icons.ofUnit(unit.unitSuicideIcon, "hit")!;
        // Icons for the role and other properties of the unit. They are shown only if the scenario has pictures for them, because there is
        // little room.
        foreach (string? own in new[] { unit.unitRoleIcon, unit.unitInfoIcon, unit.isHeavy ? unit.unitHeavyIcon : null })
            if (Icons.ofUnit(own) is { } mark)
                yield return mark;
        if (unit.isAltered)
            yield return "damaged";
        if (!unit.canBeHit)
            yield return "hidden";
    }

    static Node markOf(string icon) =>
        new()
        {
            size = new(22),
            surface = new Framed(Palette.paper, Palette.edge, 1.5f, 11),
            color = Palette.ink,
            children = { Icons.image(icon, icon == "damaged" ? 12 : 16).with(Anchor.center) },
        };

    void showFate()
    {
        bool isGone = this.isGone;
        figure.show(StackFace.figureOf(units));
        figure.surface = new Flat(counter.side.color);
        figure.color = counter.side.figures;
        edge = new(pen => counter.side.paintHoist(pen, new(isOnTheRight ? size.X - hoist - 1.5f : 1.5f, 1.5f, hoist, size.Y - 3)));
        fate.parent!.padding = isOnTheRight ? new(0, 0, hoist, 0) : new(hoist, 0, 0, 0);
        fate.visible = isGone || units.isInPanic() && !isOnOffer;
        marks.children.clear();
        if (!fate.visible)
            marks.children.Add([.. marksOf(units[0]!).Select(markOf)]);
        standing!.alpha = fate.visible ? .4f : 1;
        if (!fate.visible)
            return;
        fate.children.clear();
        fate.children.Add([
            Icons.image(isGone ? "dead" : "panic", 16),
            new Label(L.str(isGone ? "Unit_Mark_Lost" : "Unit_Mark_Panic")) { font = Cuts.button },
        ]);
    }
}
