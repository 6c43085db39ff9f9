namespace Orvane.App;

/// A march that a player draws from region to region: the phase gives the plan, the rules rate each step. Letting go notes the order.
sealed partial class March : MapLoad
{
    readonly MovementManager plan;
    readonly RegionView start;
    readonly List<Bead> beads = [];
    readonly List<Vector2> borders = [];
    readonly WayArrow arrow;
    Vector2 last = new(float.NaN);
    RegionView? under;

    /// Others to join, a ship or a town to enter, when the pointer is on one.
    Node? target;

    March(Map map, MovementManager plan, RegionView start)
        : base(map)
    {
        (this.plan, this.start, arrow) = (plan, start, new(map));
        picture = new(plan.unit) { visible = false };
    }

    /// Null when these units cannot set out now. Before the phase is ready, while cards are played, nobody can.
    public static March? of(QV_UnitStack units, Map map) =>
        !map.isMoving
        && map.mayRead
        && map.takeOrder != null
        && map.allowedMovingDomain != DomainType.None
        && map.sc.phases.current is ZUN_MovementPhase phase
        && phase.planMove(units, map.sc) is var plan
        && map.regionViewFor(plan.path?.firstItem) is { } start
            ? new(map, plan, start)
            : null;

    public override QV_UnitStack units => plan.unit;

    /// On the map the arrow shows the march.
    public override DraggedStack picture { get; }

    public override Vector2? origin => startPlace;

    public override void pickedUp()
    {
        arrow.show();
        map.camera.changed += layBeads;
        map.showLessonArrow(false);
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

    // Above a panel the march waits.
    public override void leftMap()
    {
        base.leftMap();
        picture.visible = true;
        picture.allowed = false;
    }

    /// A quick hand skips regions between two frames; the march does not.
    void lead(Vector2 to)
    {
        const float step = 6;
        var from = float.IsNaN(last.X) ? startPlace : last;
        int parts = Math.Clamp((int)(Vector2.Distance(from, to) / step), 1, 200);
        for (int part = 1; part <= parts; part++)
        {
            var place = Vector2.Lerp(from, to, part / (float)parts);
            if (under?.containsPoint(place) == true || map.regionAt(place) is not { } next)
                continue;
            under = next;
            plan.add(next.region);
        }
        last = to;
        showPlan(to);
    }

    Vector2 startPlace => start.unitViewFor(plan.movingStack)?.position ?? start.placeFor(plan.movingStack);

    void showPlan(Vector2 head)
    {
        var path = plan.path!;
        bool refused = StateIcons.isRefusal(plan.state);
        // Aircraft on patrol fly over places where they could not stay.
        bool isFlownOver(int place) => place < path.count - 1 && !refused && StateIcons.isRefusal(path.state(place));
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
            if (!path.isValid(i))
                continue;
            if (map.regionViewFor(path[i - 1]) is not { } from || map.regionViewFor(path[i]) is not { } to)
                continue;
            var over = map.crossing(from, to);
            spent += path.regionMoveCost(i);
            borders.Add(over);
            beads.Add(map.crossings.add(new Bead(spent)));
        }
        arrow.lead(startPlace, borders, under, head);
        layBeads();
        arrow.color = refused ? Palette.alarm : Palette.signal;
        tip.visible = under != null;
        if (under == start && path.count == 1 && !refused)
            tip.show(start.title, null, false, L.str("March_Stays"));
        else if (under != null)
            tip.show(under.title, StateIcons.of(plan.state), refused, MarchWords.of(plan, under), refused ? null : L.str("March_Possible"));
        map.cursors?.setMouseCursor(StateLook.cursorForState(plan.state, false));
    }

    /// Over friends the march would join them or go aboard, over an own town inside. Why not, is told too.
    void aim()
    {
        if (!isLedByKeys)
            aimAt(map.under<RegionAnchorUnitView>(), map.under<RegionAnchorStructureView>());
    }

    void aimAt(RegionAnchorUnitView? others, RegionAnchorStructureView? plate)
    {
        highlight(target, null);
        target = null;
        if (plan.path?.lastItemIsValid() != true)
            return;
        if (others != null && others.owner == map.watcher && !others.units.containsAtLeastOne(plan.movingStack))
        {
            var would = MovementManager.allowedInteraction(plan.movingStack, others.units, out string reason);
            if (would != AnchorInteractionType.None)
            {
                target = others;
                bool loads = would == AnchorInteractionType.Load;
                tellGoal(
                    loads ? CursorType.Enter : CursorType.Fusion,
                    loads ? "Movement_Load_In_Unit"
                        : others.host is QV_Structure ? "Movement_Load_In_Structure"
                        : "Movement_Join"
                );
            }
            else if (reason != "")
                tip.show(L.str(others.units.name), "close", true, reason);
        }
        else if (plate is { structure: { } town } && map.watcher?.contains(town.nation) == true && town.acceptPhysical(plan.movingStack))
        {
            target = plate;
            tellGoal(CursorType.Enter, "Movement_Load_In_Structure");
        }
        highlight(target, Palette.signal);
    }

    void tellGoal(CursorType cursor, string words)
    {
        map.cursors?.setMouseCursor(cursor);
        tip.show(under?.title ?? "", "load", false, L.str(words));
    }

    static void highlight(Node? target, Color? color)
    {
        (target as RegionAnchorUnitView)?.setHighlighted(color);
        (target as RegionAnchorStructureView)?.setHighlighted(color);
    }

    /// Over others, over a town or somewhere in a region.
    public override bool letGo(Vector2 place)
    {
        aim();
        if (target is RegionAnchorUnitView { units: var others })
            return order(() => plan.carryOut(others));
        if (target is RegionAnchorStructureView { structure: { } town })
            return order(() => plan.carryOut(town));
        if (under is not { } goal || plan.path?.lastItem != goal.region || !plan.path.lastItemIsValid())
            return false;
        return order(() => plan.carryOut(goal.region, new(place.X, -place.Y, RegionAnchorUnit.regionAnchorUnitViewDepthLevel)));
    }

    bool order(Func<Task<bool>> move) =>
        map.orderMove(async () =>
        {
            // Something else may have happened to them since the order was given.
            if (plan.path?.firstItem is { } from && from.contains(plan.movingStack, true, true))
                await move();
        });

    public override void putDown()
    {
        highlight(target, null);
        arrow.remove();
        map.camera.changed -= layBeads;
        clearBeads();
        map.showLessonArrow(true);
        if (start.unitViewFor(plan.movingStack) is { } counter && counter != map.selectedUnitView)
            counter.setSelected(false);
        map.clearRegionsMoveState();
    }

    /// On the borders; where the head lies on one, behind it.
    void layBeads()
    {
        var places = arrow.onShaft(borders, Bead.radius * Terrain.pixel);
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
    /// A march as something to drag. Null when the units cannot set out now; what keeps them is told.
    public static Drag? march(this Map map, QV_UnitStack units)
    {
        var march = March.of(units, map);
        if (
            march == null
            && map.obstacle?.Invoke() is { } why
            && map.regionViewFor(map.sc.regions.regionWith(units[0], true, true)) is { } place
        )
            map.tell(place, why);
        return map.carry(march);
    }
}

/// The moves spent so far, on the border that they lead over.
sealed class Bead(double spent) : Node
{
    public const float radius = 12;

    static readonly Font digits = new(15, FontWeight.Bold, FontWidth.Condensed);

    readonly string text = L.number(spent, "0.#");

    protected override Vector2 measureContent(Vector2 room) => new(2 * radius);

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        painter.disc(area.center, radius, Palette.ink);
        painter.text(text, digits, area.center + new Vector2(-stage!.fonts.width(text, digits) / 2, 5.4f), Color.White);
    }
}
