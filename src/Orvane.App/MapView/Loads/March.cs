namespace Orvane.App;

/// <summary>A march that the player draws on the map from region to region. The rules check each step. When the player drops the units, the
/// march is given as an order.</summary>
sealed partial class March : MapLoad
{
    readonly MovementManager plan;
    readonly RegionView start;
    readonly List<Bead> beads = [];
    readonly List<Vector2> borders = [];
    readonly WayArrow arrow;
    Vector2 last = new(float.NaN);
    RegionView? under;

    // `entry` is where the pointer left the first region, or where it came onto the map from a panel. `gone` is how far it has moved since
    // then.
    Vector2? entry;
    float gone;
    bool isFromPanel;

    March(Map map, MovementManager plan, RegionView start)
        : base(map)
    {
        (this.plan, this.start, arrow) = (plan, start, new(map));
        picture = new(plan.unit) { visible = false };
    }

    /// <summary>Begins a march with these units. Null if they cannot move now. No units can move before the phase is ready, for example
    /// while cards are being played.</summary>
    public static March? of(QV_UnitStack units, Map map) =>
        planOf(units, map) is { } plan && map.regionViewFor(plan.path!.firstItem) is { } start ? new(map, plan, start) : null;

    public static MovementManager? planOf(QV_UnitStack units, Map map) =>
        map.mayRead
        && map.takeOrder != null
        && map.allowedMovingDomain != DomainType.None
        && map.sc.phases.current is ZUN_MovementPhase phase
        && phase.planMove(units, map.sc, new(map.sc.seenBy(map.watcher))) is { path: not null } plan
            ? plan
            : null;

    /// <summary>Returns a text that says why these units cannot move. Empty if the reason is not in these units, for example because the
    /// current phase is not for moves.</summary>
    public static string whyHeld(QV_UnitStack units, Map map)
    {
        if (map.obstacle?.Invoke() is { } why)
            return why;
        if (!map.mayRead || map.sc.phases.current is not ZUN_MovementPhase phase || map.allowedMovingDomain == DomainType.None)
            return "";
        if (!units.hasMoveDomain(phase.moveDomain))
            return L.str(
                phase.moveDomain == DomainType.Land && units.transportedUnits() is { isEmpty: false }
                    ? "March_TroopsAboard"
                    : "March_NotNow"
            );
        return phase.planMove(units, map.sc).state == RegionState.MoveSelectedRegionInBattle ? L.str("March_HeldByBattle") : "";
    }

    public override QV_UnitStack units => plan.unit;

    /// <summary>A picture of the units beside the pointer. It is visible only over panels, because on the map an arrow shows the
    /// march.</summary>
    public override DraggedStack picture { get; }

    public override Vector2? origin => startPlace;

    public override IEnumerable<Node> landmarks =>
        under == null ? []
        : under.structureView is { } town ? [.. under.unitViews, town]
        : under.unitViews;

    public override void pickedUp()
    {
        arrow.show();
        map.camera.changed += layBeads;
        map.showLessonArrow(false);
        isFromPanel = map.stage!.pointer.held?.isInside(map) == false;
        start.unitViewFor(plan.movingStack)?.setSelected(true);
        var side = map.sc.nationSides.sideFor(units);
        foreach (var view in map.views)
            if (view.region.accept(plan.movingStack, side, testDomain: false) is not RegionState.MoveSelectedPass and var refused)
                view.setSelectState(refused);
    }

    public override void over(Vector2 place)
    {
        picture.visible = false;
        lead(place);
        aim();
    }

    // The march does not change while the pointer is over a panel. The units are shown beside the pointer instead.
    public override void leftMap()
    {
        base.leftMap();
        picture.visible = true;
        picture.allowed = false;
    }

    /// <summary>Adds all regions between the last place of the pointer and this one to the march. A fast pointer may have skipped some of
    /// them.</summary>
    void lead(Vector2 to)
    {
        const float step = 6;
        var (from, passed) = (float.IsNaN(last.X) ? startPlace : last, under);
        int parts = Math.Clamp((int)(Vector2.Distance(from, to) / step), 1, 200);
        for (int part = 1; part <= parts; part++)
        {
            var place = Vector2.Lerp(from, to, part / (float)parts);
            if (map.meantAt(place, under) is not { } next || next == under)
                continue;
            under = next;
            plan.add(next.region);
        }
        straighten(to, isElsewhere: under != passed);
        last = to;
        showPlan(to);
    }

    /// <summary>Replaces the regions that the player has drawn by the best path to the last one. This happens if the drawn path is not
    /// possible, or if the line is straight, because the player then cares only about the goal. But a path that attacks or conquers
    /// something on the way is kept, unless the units come from a panel.</summary>
    void straighten(Vector2 to, bool isElsewhere)
    {
        const float bend = 1.1f;
        if (entry == null || under == start)
            (entry, gone, isFromPanel) = (to, 0, isFromPanel && under != start);
        else
            gone += Vector2.Distance(last, to);
        bool isStraight = gone <= bend * Vector2.Distance(entry.Value, to);
        if (isElsewhere && (StateIcons.isRefusal(plan.state) || isStraight && (isFromPanel || plan.isPassage())))
            plan.shorten();
    }

    Vector2 startPlace => start.unitViewFor(plan.movingStack)?.position ?? start.placeFor(plan.movingStack);

    void showPlan(Vector2 head)
    {
        var path = plan.path!;
        // Regions on the path where the units could not stay are not marked. Aircraft may fly over them, and if the path is not possible,
        // only its goal shows the reason.
        bool isFlownOver(int place) => place < path.count - 1 && StateIcons.isRefusal(path.state(place));
        foreach (var view in map.views)
            if (path.indexOf(view.region) is var place)
                if (place > 0 && !isFlownOver(place))
                    view.setSelectState(
                        path.state(place),
                        broken: place < path.count - 1 && !StateIcons.isRefusal(path.state(place)),
                        onMarch: true
                    );
                else if (!MovementManager.selectionStateCannotPass(view.selectState))
                    view.setSelectState(RegionState.None);

        clearBeads();
        double spent = 0;
        for (int i = 1; i < path.count; i++)
        {
            if (!path.isValid(i) && path[i - 1]!.connectionWith(path[i]) == null)
                continue;
            if (map.regionViewFor(path[i - 1]) is not { } from || map.regionViewFor(path[i]) is not { } to)
                continue;
            borders.Add(map.crossing(from, to));
            if (!path.isValid(i))
                continue;
            spent += path.regionMoveCost(i);
            // The last disc shows the real cost of the march, which can be lower than the sum of its steps: if the first step costs more
            // move points than the stack has left, it is still allowed, and takes only the points that are left.
            beads.Add(map.crossings.add(new Bead(i == path.count - 1 ? path.moveCount : spent) { border = borders[^1] }));
        }
        arrow.lead(startPlace, borders, under, head);
        layBeads();
    }

    public override void putDown()
    {
        highlight(goal?.target, null);
        arrow.remove();
        map.camera.changed -= layBeads;
        clearBeads();
        map.showLessonArrow(true);
        if (start.unitViewFor(plan.movingStack) is { } counter && counter != map.selectedUnitView)
            counter.setSelected(false);
        map.clearRegionsMoveState();
    }

    /// <summary>Places the discs with the move points where the arrow crosses borders. If the head of the arrow is there, the disc is moved
    /// back along the arrow.</summary>
    void layBeads()
    {
        var places = arrow.onShaft([.. beads.Select(bead => bead.border)], Bead.radius * Terrain.pixel);
        for (int i = 0; i < beads.Count; i++)
            beads[i].position = places[i];
    }

    void clearBeads()
    {
        foreach (var bead in beads)
            bead.remove();
        beads.Clear();
        borders.Clear();
    }
}

static class Marching
{
    /// <summary>Lets the player drag these units to draw a march. If they cannot move now, shows the reason on the map and returns
    /// null.</summary>
    public static Drag? march(this Map map, QV_UnitStack units)
    {
        var march = March.of(units, map);
        if (march == null && map.regionViewFor(map.sc.regions.regionWith(units[0], true, true)) is { } place)
            map.tell(place, March.whyHeld(units, map));
        return map.carry(march);
    }
}

/// <summary>A round disc on the arrow of a march, where it crosses a border. It shows how many move points the march has cost up to
/// there.</summary>
sealed class Bead(double spent) : Node
{
    public const float radius = 12;

    static readonly Font digits = new(15, FontWeight.Bold, FontWidth.Condensed);

    readonly string text = L.number(spent, "0.#");

    public required Vector2 border { get; init; }

    protected override Vector2 measureContent(Vector2 room) => new(2 * radius);

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        painter.disc(area.center, radius, Palette.ink);
        painter.text(text, digits, area.center + new Vector2(-stage!.fonts.width(text, digits) / 2, 5.4f), Color.White);
    }
}
