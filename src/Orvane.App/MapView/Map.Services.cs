namespace Orvane.App;

// The methods with which phases, cards and screens show something on the map.
partial class Map
{
    readonly List<WayArrow> aiArrows = [];
    WayArrow? highlightArrow;

    /// <summary>Changes the shape of the pointer, depending on what the player can do at its place. If null, the pointer is always an
    /// arrow.</summary>
    public InputManager? cursors { get; set; }

    /// <summary>Returns whether a screen covers the whole map. Events of the war are then not animated, because nobody could see
    /// them.</summary>
    public Func<bool> isCovered { get; set; } = () => false;

    /// <summary>The region to which the camera moves at the beginning of the next phase. Null if it need not move.</summary>
    public QV_Region? nextPhaseFocusRegion { get; set; }

    public RegionAnchorUnitView? anchorUnitView(QV_Unit? unit)
    {
        foreach (var view in views)
            if (view.unitViewFor(unit) is { } found)
                return found;
        return null;
    }

    public void updateRegionsAnchors()
    {
        foreach (var view in views)
            view.updateAnchorsView();
    }

    /// <summary>Shows a text on a region for a few seconds, a long one for longer. It replaces an earlier text on this region.</summary>
    /// <param name="goesOn">Whether to add the text to the earlier one instead of replacing it.</param>
    /// <param name="panels">The width of the panels at each edge of the window, in stage units. They must not cover the text.</param>
    public void tell(RegionView view, string text, bool goesOn = false, Edges panels = default)
    {
        if (stage == null || text == "")
            return;
        if (notes.children.OfType<Note>().FirstOrDefault(note => note.view == view) is { } last)
        {
            if (goesOn)
                text = $"{last.text}\n{text}";
            last.remove();
        }
        var note = new Note(view, text, panels)
        {
            surface = new Framed(Palette.ink, Palette.paper, 1.5f, 3),
            padding = (10, 6),
            color = Palette.paper,
            touchable = false,
            anchor = Anchor.topLeft,
            children =
            {
                new Label(text)
                {
                    font = Cuts.caption,
                    wrap = true,
                    maxWidth = 320,
                },
            },
        };
        notes.add(note);
        stage.layout();
        placeNotes();
        // Most people read about 18 letters per second.
        note.play(Tween.sequence(Tween.pause(MathF.Max(3, text.Length / 18f)), note.fadeTo(0, .5f).then(note.remove)));
    }

    /// <summary>Keeps each text as close to its region as possible: inside the window, and beside panels and older texts, because they would
    /// cover each other. Called when the map moves.</summary>
    void placeNotes()
    {
        if (stage == null || notes.children.Count == 0)
            return;
        List<Rect> taken = [.. stage.screens.all.SelectMany(panelsOn).Select(placeOnStage).Where(panel => !panel.isEmpty)];
        foreach (var note in notes.children.OfType<Note>())
        {
            place(note, taken);
            taken.Add(new(note.position, note.size));
        }
    }

    /// <summary>Returns the visible panels and buttons around and over the map.</summary>
    IEnumerable<Node> panelsOn(Node node) =>
        node == this || node == notes || !node.visible || !node.touchable ? []
        : node.surface != null || node is Button ? [node]
        : node.children.SelectMany(panelsOn);

    void place(Note note, List<Rect> taken)
    {
        const float gap = 6;
        var usual = windowPlace(note.view.position) / stage!.scale - new Vector2(90, 70);
        if (fitsAt(usual))
            return;
        var (best, least) = (note.position, float.MaxValue);
        float[] across = [usual.X, .. taken.SelectMany(other => (float[])[other.x - gap - note.size.X, other.right + gap])],
            down = [usual.Y, .. taken.SelectMany(other => (float[])[other.y - gap - note.size.Y, other.bottom + gap])];
        foreach (float x in across)
        foreach (float y in down)
            if (fitsAt(new(x, y)) && Vector2.Distance(note.position, usual) is var far && far < least)
                (best, least) = (note.position, far);
        note.position = best;

        // Moves the text to this place, or as near as the window allows. False if it meets a panel or an older text there.
        bool fitsAt(Vector2 place)
        {
            note.position = place;
            keepInWindow(note, note.panels);
            var room = new Rect(note.position, note.size);
            return !taken.Exists(other => room.meets(other));
        }
    }

    sealed class Note(RegionView view, string text, Edges panels) : Node
    {
        public RegionView view { get; } = view;
        public string text { get; } = text;
        public Edges panels { get; } = panels;
    }

    internal void clearRegionsMoveState()
    {
        foreach (var view in views)
            if (view.selectState is >= RegionState.MoveHighlighted and <= RegionState.MoveUnitNotAcceptedDiplomacy)
                view.setSelectState(RegionState.None);
    }

    public void clearRegionsState()
    {
        foreach (var view in views)
            view.setSelectState(RegionState.None);
    }

    /// <summary>Shows which of the player's stacks may move in this phase: those on land, at sea or in the air. With `None`, all stacks
    /// look the same.</summary>
    public void setAllowedMovingDomain(DomainType domain)
    {
        allowedMovingDomain = domain;
        chosenReach.forget();
        foreach (var view in views)
            view.setAllowedMovingDomain(domain, watcher);
    }

    public DomainType allowedMovingDomain { get; private set; }

    /// <summary>Shows an arrow along the path that a stack of a computer player is going to take.</summary>
    public void showAIArrow(IEnumerable<QV_Region> path)
    {
        RegionView[] way = [.. path.Select(regionViewFor).OfType<RegionView>()];
        if (way.Length < 2)
            return;
        var arrow = arrowAlong(way, way[0].position, way[^1].position);
        aiArrows.Add(arrow);
        arrow.growIn(.5f);
    }

    public void hideAIArrows()
    {
        foreach (var arrow in aiArrows)
            arrow.remove();
        aiArrows.Clear();
    }

    /// <summary>Returns an arrow along this path. It crosses each border where units cross it. An arrow straight from the middle of one
    /// region to the next could make ships seem to cross land.</summary>
    WayArrow arrowAlong(RegionView[] way, Vector2 start, Vector2 end)
    {
        var arrow = new WayArrow(this).show();
        arrow.lead(start, way.Zip(way.Skip(1), crossing), way[^1], end);
        return arrow;
    }

    /// <summary>The counter that a lesson of the tutorial points at. The player cannot drag any other counter until this stack has an
    /// order.</summary>
    public RegionAnchorUnitView? highlightedUnitView { get; private set; }

    QV_Unit? highlightedUnit;
    RegionView[] highlightedWay = [];

    // False also if the player has ordered the unit to stay where it is.
    bool isHighlightedUnitWaiting =>
        sc.phases.current is not ZUN_MovementPhase { notMovedUnits: { } waiting } || waiting.contains(highlightedUnit);

    internal bool comesAfterHighlighted(RegionAnchorUnitView stack) =>
        highlightedUnitView != null && highlightedUnitView != stack && isHighlightedUnitWaiting;

    /// <summary>Whether a lesson wants orders for another stack before this one can be selected or dragged. If this stack needs orders too,
    /// a text on the map names the other one.</summary>
    bool mustWait(RegionAnchorUnitView stack)
    {
        if (!comesAfterHighlighted(stack))
            return false;
        if (sc.phases.current is ZUN_MovementPhase { notMovedUnits: { } waiting } && waiting.Any(one => anchorUnitView(one) == stack))
            tellWhoIsFirst(stack.regionView);
        return true;
    }

    /// <summary>Says at this region that a lesson wants orders for another stack first.</summary>
    internal void tellWhoIsFirst(RegionView view) => tell(view, L.str("HUD_MarkedStackFirst", L.nameOf(highlightedUnit)));

    /// <summary>Moves the arrow of a lesson and its mark to the counter of the unit that should move. This may be another counter than
    /// before, because the player has divided the stack or joined it with another.</summary>
    internal void followHighlightedUnit()
    {
        if (highlightedUnit == null)
            return;
        var counter = anchorUnitView(highlightedUnit);
        if (highlightArrow != null && counter?.regionView == highlightedWay[0])
            highlightArrow.start = highlightedWay[0].placeFor(counter.units);
        if (counter == highlightedUnitView)
            return;
        highlightedUnitView?.setFlashing(0);
        highlightedUnitView = counter;
        counter?.setFlashing(-1);
    }

    /// <summary>Shows or hides the arrow with which a lesson shows a move. It is hidden while the player drags units.</summary>
    internal void showLessonArrow(bool state)
    {
        highlightArrow?.isVisible = state;
    }

    /// <summary>Shows which unit the player should move in a lesson: an arrow shows its path, and its counter flashes. If the lesson gives
    /// no path, the unit is only selected.</summary>
    public void handleHighlightRequest(UIHighlightableElement type, IReadOnlyList<object?> args)
    {
        if (type != UIHighlightableElement.MobileUnit || args.ElementAtOrDefault(0) is not QV_Unit unit)
            return;
        highlightedUnit = unit;
        highlightedUnitView = anchorUnitView(unit);
        if (args.ElementAtOrDefault(1) is not QV_RegionList { count: > 1 } path)
        {
            if (highlightedUnitView is { } alone)
                selectUnit(alone);
            return;
        }
        var way = highlightedWay = [.. path.Select(regionViewFor).OfType<RegionView>()];
        var start = highlightedUnitView is { } counter && counter.regionView == way[0] ? counter.position : way[0].position;
        highlightArrow?.remove();
        highlightArrow = arrowAlong(way, start, endOf(path.last!, args) ?? way[^1].position);
        highlightedUnitView?.setFlashing(-1);
    }

    Vector2? endOf(QV_Region last, IReadOnlyList<object?> args)
    {
        var kind = args.ElementAtOrDefault(2) is UIHighlightPathEndpoint asked ? asked : UIHighlightPathEndpoint.FreeStackAnchor;
        if (kind == UIHighlightPathEndpoint.RegionCenter)
            return null;
        if (
            kind == UIHighlightPathEndpoint.SpecifiedUnit
            && args.ElementAtOrDefault(3) is QV_Unit target
            && last.contains(target, false, false)
        )
            return anchorUnitView(target)?.position;
        return last.firstFreeAnchorUnit() is { } slot
            ? toChart(last.position + new Vector2(slot.regionPosition.X, slot.regionPosition.Y))
            : null;
    }

    public void handleCancelHighlight(UIHighlightableElement type)
    {
        if (type is not (UIHighlightableElement.None or UIHighlightableElement.MobileUnit))
            return;
        highlightArrow?.remove();
        highlightArrow = null;
        highlightedUnitView?.setFlashing(0);
        highlightedUnitView = null;
        highlightedUnit = null;
    }
}
