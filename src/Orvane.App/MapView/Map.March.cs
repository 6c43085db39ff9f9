using System.Globalization;

namespace Orvane.App;

// Drawing a march: the phase gives the plan, the rules rate each step, the map shows them.
partial class Map
{
    March? planned;

    /// Where orders go: the person's commander notes them and the phase carries them out. False when nobody takes orders now.
    public Func<Func<Task>, bool>? takeOrder { get; set; }

    /// An order is being carried out: nothing else is picked up meanwhile.
    public bool isMoving { get; private set; }

    public bool isBuildingMove => planned != null;

    public event Action? onMoveStartedEvent,
        onMoveEndedEvent;

    bool isMovable(RegionAnchorUnitView view) =>
        userInteractions && view.owner == watcher && watcher != null && watcher == sc.players.current?.nationSide;

    /// For whoever lets units be pulled onto the map: a counter, or a list with some of them chosen. Null when they cannot set out.
    public Drag? march(QV_UnitStack units)
    {
        if (isMoving || !mayRead || !userInteractions || takeOrder == null || sc.phases.current is not ZUN_MovementPhase phase)
            return null;
        if (phase.planMove(units, sc) is not { } plan || regionViewFor(plan.path?.firstItem) is not { } start)
            return null;
        endPlan();
        setHovered(null);
        planned = new(plan, start);
        arrows.add(planned.arrow);
        // A lesson's arrow has been understood; it comes back when they stay after all.
        if (highlightArrow != null)
            highlightArrow.visible = false;
        start.unitViewFor(plan.movingStack)?.setSelected(true);
        notes.add(planned.tip);
        foreach (var view in views)
            if (
                view.region.accept(plan.movingStack, sc.nationSides.sideFor(units), testDomain: false)
                is not RegionState.MoveSelectedPass
                    and var refused
            )
                view.setSelectState(refused);
        return new(planned) { moved = follow, ended = _ => endPlan() };
    }

    void follow(Drag drag)
    {
        if (planned is not { } march)
            return;
        // Above a panel the march waits.
        if (stage!.pointer.top?.isInside(this) == true)
        {
            lead(march, camera.toMap(drag.at));
            aim(march);
        }
        march.tip.position = drag.at / stage.scale + new Vector2(20, 24);
        keepInWindow(march.tip);
    }

    /// A quick hand skips regions between two frames; the march does not.
    void lead(March march, Vector2 to)
    {
        const float step = 6;
        var from = float.IsNaN(march.last.X) ? start(march) : march.last;
        int parts = Math.Clamp((int)(Vector2.Distance(from, to) / step), 1, 200);
        for (int part = 1; part <= parts; part++)
        {
            var place = Vector2.Lerp(from, to, part / (float)parts);
            if (march.under?.containsPoint(place) == true)
                continue;
            if (views.FirstOrDefault(view => view.containsPoint(place)) is not { } next)
                continue;
            march.under = next;
            march.plan.add(next.region);
        }
        march.last = to;
        showPlan(march, to);
    }

    Vector2 start(March march) => march.start.unitViewFor(march.plan.movingStack)?.position ?? march.start.placeFor(march.plan.movingStack);

    void showPlan(March march, Vector2 head)
    {
        var path = march.plan.path!;
        foreach (var view in views)
            if (path.indexOf(view.region) is var place)
                if (place > 0)
                    view.setSelectState(
                        path.state(place),
                        broken: place < path.count - 1 && !StateIcons.isRefusal(path.state(place)),
                        onMarch: true
                    );
                else if (!MovementManager.selectionStateCannotPass(view.selectState))
                    view.setSelectState(RegionState.None);

        List<Vector2> way = [start(march)];
        foreach (var bead in march.beads)
            bead.remove();
        march.beads.Clear();
        double spent = 0;
        for (int i = 1; i < path.count; i++)
        {
            if (!path.isValid(i))
                continue;
            var (from, to) = (regionViewFor(path[i - 1]), regionViewFor(path[i]));
            if (from == null || to == null)
                continue;
            var over = crossing(from, to);
            spent += path.regionMoveCost(i);
            way.Add(over);
            march.beads.Add(crossings.add(new Bead(spent) { position = over }));
        }
        way.Add(beside(march, way[^1], head));
        march.arrow.path = way;
        bool refused = StateIcons.isRefusal(march.plan.state);
        march.arrow.fill = refused ? Palette.alarm : Palette.signal;
        march.tip.visible = march.under != null && path.count + (refused ? 1 : 0) > 1;
        if (march.under is { } under)
            march.tip.show(under.title, StateIcons.of(march.plan.state), refused, wordsFor(march.plan, under));
        cursors?.setMouseCursor(SharedData.cursorForState(march.plan.state, false));
    }

    static string wordsFor(MovementManager plan, RegionView under) =>
        plan.stateMessage(under.region) + (plan.unitsWillBeLeftBehind ? "\n" + L.str("Movement_Stack_SomeUnitsImmobile") : "");

    /// Over friends the march would join them or go aboard, over an own town inside. Why not, is told too.
    void aim(March march)
    {
        var plan = march.plan;
        highlight(march.target, null);
        march.target = null;
        if (plan.path?.lastItemIsValid() != true)
            return;
        if (under<RegionAnchorUnitView>() is { } others && others.owner == watcher && !others.units.containsAtLeastOne(plan.movingStack))
        {
            var would = MovementManager.allowedInteraction(plan.movingStack, others.units, out string reason);
            if (would != AnchorInteractionType.None)
            {
                march.target = others;
                bool loads = would == AnchorInteractionType.Load;
                cursors?.setMouseCursor(loads ? CursorType.Enter : CursorType.Fusion);
                tellGoal(
                    march,
                    L.str(
                        loads ? "Movement_Load_In_Unit"
                        : others.host is QV_Structure ? "Movement_Load_In_Structure"
                        : "Movement_Join"
                    )
                );
            }
            else if (reason != "")
                march.tip.show(L.str(others.units.name), "close", true, reason);
        }
        else if (
            under<RegionAnchorStructureView>() is { structure: { } town } plate
            && watcher?.contains(town.nation) == true
            && town.acceptPhysical(plan.movingStack)
        )
        {
            march.target = plate;
            cursors?.setMouseCursor(CursorType.Enter);
            tellGoal(march, L.str("Movement_Load_In_Structure"));
        }
        highlight(march.target, Palette.signal);
    }

    static void tellGoal(March march, string words) => march.tip.show(march.under?.title ?? "", "load", false, words);

    static void highlight(Node? target, Color? color)
    {
        (target as RegionAnchorUnitView)?.setHighlighted(color);
        (target as RegionAnchorStructureView)?.setHighlighted(color);
    }

    /// Over an enemy's counter the head stops before it, so that both are seen.
    Vector2 beside(March march, Vector2 from, Vector2 head)
    {
        const float room = 17;
        if (
            march.under?.unitViews.FirstOrDefault(view => view.visible && Vector2.Distance(view.position, head) < room) is not { } counter
            || from == counter.position
        )
            return head;
        return counter.position + Vector2.Normalize(from - counter.position) * room;
    }

    void keepInWindow(Node note)
    {
        stage!.layout();
        var most = stage.size - note.size - new Vector2(8);
        note.position = Vector2.Clamp(note.position, new(8), Vector2.Max(new(8), most));
    }

    /// The stack is let go over others, over a town or somewhere in a region.
    bool letGo(March march)
    {
        if (planned != march || takeOrder == null)
            return false;
        var plan = march.plan;
        var at = camera.toMap(stage!.pointer.at);
        aim(march);
        if (march.target is RegionAnchorUnitView { units: var others })
            return note(plan, () => plan.carryOut(others));
        if (march.target is RegionAnchorStructureView { structure: { } town })
            return note(plan, () => plan.carryOut(town));
        if (march.under is not { } goal || plan.path?.lastItem != goal.region || !plan.path.lastItemIsValid())
            return false;
        return note(plan, () => plan.carryOut(goal.region, new(at.X, -at.Y, SharedData.regionAnchorUnitViewDepthLevel)));
    }

    bool note(MovementManager plan, Func<Task<bool>> move) =>
        takeOrder!(async () =>
        {
            // Something else may have happened to them since the order was given.
            if (plan.path?.firstItem is not { } from || !from.contains(plan.movingStack, true, true))
                return;
            isMoving = true;
            onMoveStartedEvent?.Invoke();
            try
            {
                await move();
            }
            finally
            {
                isMoving = false;
                onMoveEndedEvent?.Invoke();
            }
        });

    /// Forgets a march that is being drawn. The units never left their place.
    public void endPlan()
    {
        if (planned is not { } march)
            return;
        planned = null;
        highlight(march.target, null);
        march.arrow.remove();
        if (highlightArrow != null)
            highlightArrow.visible = true;
        if (march.start.unitViewFor(march.plan.movingStack) is { } counter && counter != selectedUnitView)
            counter.setSelected(false);
        march.tip.remove();
        foreach (var bead in march.beads)
            bead.remove();
        clearRegionsMoveState();
        cursors?.setMouseCursor(CursorType.Standard);
    }

    public void clearRegionsMoveState()
    {
        foreach (var view in views)
            if (view.selectState is >= RegionState.MoveHighlighted and <= RegionState.MoveUnitNotAcceptedDiplomacy)
                view.setSelectState(RegionState.None);
    }
}

/// The moves spent so far, on the border that they lead over.
sealed class Bead(double spent) : Node
{
    static readonly Font digits = new(15, FontWeight.Bold, FontWidth.Condensed);

    readonly string text = spent.ToString("0.#", CultureInfo.InvariantCulture);

    protected override Vector2 measureContent(Vector2 room) => new(22);

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        painter.disc(area.center, 11, Palette.ink);
        painter.text(text, digits, area.center + new Vector2(-stage!.fonts.width(text, digits) / 2, 5.4f), Color.White);
    }
}
