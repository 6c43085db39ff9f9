namespace Orvane.Stage;

/// <summary>The mouse or a finger on the screen. The window or a test reports its movements and presses, in pixels of the window. Each
/// press goes to the topmost node that reacts to it.</summary>
public sealed class Pointer
{
    /// <summary>How far the pointer must move while a mouse button is held down before this counts as dragging, in stage units.</summary>
    const float pull = 6;

    /// <summary>How far the pointer may move by mistake during a quick click or between the two presses of a double click, in stage
    /// units.</summary>
    internal const float slip = 16;

    /// <summary>How many seconds a mouse button can be held down if the user has not meant to drag.</summary>
    const float longestClick = .5f;

    readonly StageRoot stage;
    List<Node> over = [],
        before = [];
    PointerButton heldButton;
    Vector2 pressedAt;
    double pressedSince;

    // The greatest distance from the place of the press that the pointer has had since, in pixels.
    float strayed;
    Drag? drag;
    bool mayDrag;

    internal Pointer(StageRoot stage)
    {
        this.stage = stage;
        clicks = new(stage);
    }

    internal Clicks clicks { get; }

    public Vector2 at { get; private set; } = new(-1);

    /// <summary>The node on which the mouse button was pressed, as long as the button is held down. Null if no button is held.</summary>
    public Node? held { get; private set; }

    public Drag? carried => drag;

    /// <summary>Whether a release of the mouse button now ends a click. The pointer may have moved a little since the press, and a little
    /// more if the click is quick.</summary>
    public bool isClicking => strayed <= (stage.seconds - pressedSince < longestClick ? slip : pull) * stage.scale;

    /// <summary>Whether the user is just making the second click of a double click.</summary>
    public bool isDoubleClick
    {
        get => field && isClicking && !stage.keyboard.wasLast;
        private set;
    }

    /// <summary>The node under the pointer that is in front of all others there. Null if there is none.</summary>
    public Node? top => over.Count > 0 ? over[0] : null;

    /// <summary>How long the pointer has been on the same node, in real seconds. The tooltip of the node appears after some time.</summary>
    internal float rest { get; set; }

    /// <summary>The node whose tooltip may appear, because the user has moved the pointer onto it. There is no tooltip if the node has
    /// appeared under a pointer that did not move, or if the user has clicked since, because the tooltip would only disturb the
    /// user.</summary>
    internal Node? pointedAt { get; private set; }

    public void moveTo(Vector2 pixel)
    {
        if (pixel == at)
            return;
        using var _ = stage.loop.hold();
        at = pixel;
        strayed = MathF.Max(strayed, Vector2.Distance(at, pressedAt));
        takeOver();
        settle();
        pointedAt = StageRoot.withTip(top);
        if (held != null && drag == null && mayDrag && strayed > pull * stage.scale)
        {
            beginDrag();
            settle();
        }
        if (drag != null)
            carry();
        else if (held != null)
            held.onPointerMoved(held.ownPoint(at));
        else
            tellMove();
    }

    /// <summary>Called when the user moves the pointer after using the keyboard. Hides the tooltip of the focused control.</summary>
    void takeOver()
    {
        if (!stage.keyboard.wasLast)
            return;
        stage.keyboard.wasLast = false;
        stage.hideTip();
    }

    public void press(PointerButton button = PointerButton.Left)
    {
        using var _ = stage.loop.hold();
        stage.keyboard.wasLast = false;
        settle();
        pointedAt = null;
        stage.hideTip();
        if (drag != null && button == PointerButton.Right)
        {
            cancel();
            return;
        }
        if (held != null || drag != null)
            return;
        if (stage.popup is { } popup && !(top?.isInside(popup) ?? false))
        {
            // The second press of a double click must not close the popup that the first one has opened.
            if (!clicks.isSecond(button))
                popup.close();
            return;
        }
        isDoubleClick = clicks.isSecond(button);
        var taker = find(node => node.takes(button));
        if (!clicks.isMeant(taker, button))
            return;
        if (button == PointerButton.Left)
            stage.keyboard.focusByPointer(find(node => node.takesLetters));
        if (taker is not { isEnabled: true })
            return;
        held = taker;
        heldButton = button;
        (pressedAt, pressedSince, strayed) = (at, stage.seconds, 0);
        mayDrag = button == PointerButton.Left;
        taker.onPress(new(taker.ownPoint(at), button));
    }

    public void release(PointerButton button = PointerButton.Left)
    {
        using var _ = stage.loop.hold();
        if (button != heldButton)
            return;
        if (held is not { } node)
            return;
        if (drag != null)
        {
            pointedAt = null;
            bool isClick = isClicking;
            endDrag(drop: !isClick);
            if (!isClick || node.stage == null)
                return;
        }
        settle();
        held = null;
        // The click also counts if the pointer has just slipped off the edge of the node, but not if something covers the node now.
        bool stillOn = over.Contains(node) || isClicking && stage.hit(pressedAt)?.isInside(node) == true;
        node.onRelease(new(node.ownPoint(at), button));
        if (!stillOn || node.stage == null || !node.isEnabled)
            return;
        if (button == PointerButton.Right)
            node.rightClicked?.Invoke();
        else if (button == PointerButton.Left && !(isDoubleClick && node is Control { undoesItself: true }))
            node.onClick();
    }

    /// <summary>Turns the mouse wheel by this number of steps. The number is positive if the wheel is turned away from the user.</summary>
    public void wheel(float steps)
    {
        using var _ = stage.loop.hold();
        settle();
        stage.hideTip();
        foreach (var node in over.ToArray())
        {
            if (!node.isEnabled || !node.onWheel(steps))
                continue;
            // Finds the node under the pointer again, because the list below it has been scrolled. If something is being dragged, that node
            // may be a new target.
            settle();
            if (drag != null)
                carry();
            return;
        }
    }

    /// <summary>Ends a drag without dropping anything, and releases the node on which the button is held. Called for Escape and the right
    /// mouse button, and when the window loses the focus.</summary>
    public void cancel()
    {
        using var _ = stage.loop.hold();
        if (drag != null)
            endDrag(drop: false);
        if (held is not { } node)
            return;
        held = null;
        // Otherwise the release would count as a click.
        strayed = float.PositiveInfinity;
        node.onRelease(new(node.ownPoint(at), heldButton));
    }

    /// <summary>Tries again to start a drag while the mouse button is held down. The node that was pressed may have refused the drag at
    /// first, and may allow it now.</summary>
    public void pullAgain()
    {
        if (held == null || drag != null)
            return;
        beginDrag();
        settle();
        if (drag != null)
            carry();
    }

    /// <summary>Finds the node under the pointer again. Called in every frame, because nodes may move or disappear although the pointer
    /// does not move.</summary>
    internal void settle()
    {
        (over, before) = (before, over);
        over.Clear();
        var hit = stage.hit(at);
        if (stage.popup is { } popup && hit != null && !hit.isInside(popup))
            hit = null;
        // While a button is held down, only the node on which it was pressed can be highlighted.
        if (held == null || drag != null || hit != null && hit.isInside(held))
            for (var node = hit; node != null; node = node.parent)
                over.Add(node);

        if (over.Count > 0 == before.Count > 0 && (over.Count == 0 || over[0] == before[0] && over.Count == before.Count))
            return;
        rest = 0;
        stage.hideTip();
        var gone = before.Where(node => !over.Contains(node)).ToArray();
        var come = over.Where(node => !before.Contains(node)).Reverse().ToArray();
        foreach (var node in gone)
            node.isUnderPointer = false;
        foreach (var node in come)
            node.isUnderPointer = true;
        foreach (var node in gone)
            node.left?.Invoke();
        foreach (var node in come)
            node.entered?.Invoke();
    }

    /// <summary>Scrolls a list while the user drags something near its upper or lower edge.</summary>
    internal void scrollLists(float seconds)
    {
        if (drag == null || over.Find(node => node is ScrollView) is not ScrollView list || !list.scrollUnder(list.ownPoint(at), seconds))
            return;
        settle();
        carry();
    }

    internal void forget(Node node)
    {
        clicks.forget(node);
        if (held == node && drag == null)
            held = null;
        if (drag != null && drag.source == node)
            stage.clock.nextFrame(() => endDrag(drop: false));
    }

    Node? find(Predicate<Node> wanted) => over.Find(wanted);

    void tellMove()
    {
        if (find(node => node.pointerMoved != null) is { isEnabled: true } node)
            node.onPointerMoved(node.ownPoint(at));
    }

    void beginDrag()
    {
        mayDrag = false;
        for (var node = held; node != null; node = node.parent)
        {
            if (node.dragged == null)
                continue;
            if (!node.isEnabled || node.dragged() is not { } begun)
                return;
            drag = begun;
            drag.source = node;
            if (drag.ghost is not { } ghost)
                return;
            ghost.touchable = false;
            ghost.anchor = Anchor.topLeft;
            ghost.origin = Anchor.center;
            stage.overlay.add(ghost);
            return;
        }
    }

    void carry()
    {
        drag!.at = at;
        if (drag.ghost is { } ghost)
            ghost.position = at / stage.scale;
        var target = find(node => node.isEnabled && (node.accepts?.Invoke(drag) ?? node.dropped != null));
        if (target != drag.target)
        {
            drag.target?.dragLeft?.Invoke(drag);
            drag.target = target;
            target?.dragEntered?.Invoke(drag);
        }
        drag.moved?.Invoke(drag);
    }

    void endDrag(bool drop)
    {
        if (drag is not { } ending)
            return;
        if (drop)
        {
            settle();
            carry();
        }
        drag = null;
        held = null;
        ending.target?.dragLeft?.Invoke(ending);
        try
        {
            // The target is asked before `ended` is called, because `ended` must know whether the target has accepted the dragged thing.
            if (drop && ending.target is { } target)
                ending.wasDropped = target.dropped?.Invoke(ending) ?? true;
            else
                ending.target = null;
        }
        finally
        {
            // `ended` is called even if the target has thrown an exception. Otherwise the dragged thing would never return to the place
            // from which it came.
            ending.ghost?.remove();
            ending.ended?.Invoke(ending);
        }
    }
}
