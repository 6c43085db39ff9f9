namespace Orvane.App;

// What phases, cards and screens need from the map.
partial class Map
{
    readonly List<WayArrow> aiArrows = [];
    WayArrow? highlightArrow;

    /// <summary>Changes the pointer's shape. Without this, the pointer is always an arrow.</summary>
    public InputManager? cursors { get; set; }

    /// <summary>Whether a screen covers the whole map. The map then spends no time on showing events.</summary>
    public Func<bool> isCovered { get; set; } = () => false;

    /// <summary>The region that the camera shows when the next phase begins.</summary>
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

    /// <summary>Shows a text over a region for a few seconds. Replaces the last text there.</summary>
    /// <param name="goesOn">Adds the text below the last one if that is still visible.</param>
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
        var note = new Note(view, text)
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
        note.position = windowPlace(view.position) / stage.scale - new Vector2(90, 70);
        keepInWindow(note, panels);
        note.play(Tween.sequence(Tween.pause(3), note.fadeTo(0, .5f).then(note.remove)));
    }

    sealed class Note(RegionView view, string text) : Node
    {
        public RegionView view { get; } = view;
        public string text { get; } = text;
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

    /// <summary>Shows which stacks may move in a phase. With `None` all stacks look alike again.</summary>
    public void setAllowedMovingDomain(DomainType domain)
    {
        allowedMovingDomain = domain;
        chosenReach.forget();
        foreach (var view in views)
            view.setAllowedMovingDomain(domain, watcher);
    }

    public DomainType allowedMovingDomain { get; private set; }

    /// <summary>Shows an arrow along the path that a computer player's stack is about to take.</summary>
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

    /// <summary>Draws the arrow across the borders between the regions, as for marches. If it led straight from one region's middle to the
    /// next, ships would seem to cross land.</summary>
    WayArrow arrowAlong(RegionView[] way, Vector2 start, Vector2 end)
    {
        var arrow = new WayArrow(this).show();
        arrow.lead(start, way.Zip(way.Skip(1), crossing), way[^1], end);
        return arrow;
    }

    /// <summary>The counter that a lesson points at. No other one can be picked up meanwhile.</summary>
    public RegionAnchorUnitView? highlightedUnitView { get; private set; }

    /// <summary>Hides the lesson's arrow while the player drags units, and shows it again when they are put down.</summary>
    internal void showLessonArrow(bool state)
    {
        highlightArrow?.isVisible = state;
    }

    /// <summary>Shows which unit a lesson wants to be moved: an arrow along its path, and a flashing outline. Without a
    /// path the unit is only selected.</summary>
    public void handleHighlightRequest(UIHighlightableElement type, IReadOnlyList<object?> args)
    {
        if (type != UIHighlightableElement.MobileUnit || args.ElementAtOrDefault(0) is not QV_Unit unit)
            return;
        highlightedUnitView = anchorUnitView(unit);
        if (args.ElementAtOrDefault(1) is not QV_RegionList { count: > 1 } path)
        {
            if (highlightedUnitView is { } alone)
                selectUnit(alone);
            return;
        }
        RegionView[] way = [.. path.Select(regionViewFor).OfType<RegionView>()];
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
    }
}
