namespace Orvane.Stage;

/// <summary>Shows a part of its content, which can be larger than the view. The user scrolls it with the wheel, the keyboard or the scroll
/// bar.</summary>
public class ScrollView : Node
{
    readonly View view;
    readonly Bar upright,
        level;
    Tween? running;

    public ScrollView(Node? content = null)
    {
        view = new(this) { clip = true };
        upright = new(this, true);
        level = new(this, false);
        add(view);
        add(upright);
        add(level);
        if (content != null)
            this.content = content;
    }

    public Node? content
    {
        get;
        set
        {
            field?.remove();
            field = value;
            if (value != null)
                view.add(value);
            offset = Vector2.Zero;
        }
    }

    /// <summary>Whether the content can be scrolled horizontally, vertically or both.</summary>
    public Stretch scrolls
    {
        get;
        set
        {
            field = value;
            relayout();
        }
    } = Stretch.Height;

    /// <summary>How far the content has been scrolled to the right and down, in stage units.</summary>
    public Vector2 offset
    {
        get;
        set
        {
            value = Vector2.Clamp(value, Vector2.Zero, farthest);
            if (field == value)
                return;
            field = value;
            view.outgrown();
            scrolled?.Invoke();
        }
    }

    public Action? scrolled { get; set; }

    public Vector2 farthest =>
        Vector2.Max(Vector2.Zero, (content?.size ?? Vector2.Zero) - view.size)
        * new Vector2(scrolls.HasFlag(Stretch.Width) ? 1 : 0, scrolls.HasFlag(Stretch.Height) ? 1 : 0);

    public void scrollTo(Vector2 goal, float seconds = 0)
    {
        running?.stop();
        running = null;
        if (seconds <= 0 || stage == null)
        {
            offset = goal;
            return;
        }
        var start = offset;
        running = stage.clock.play(Tween.number(0, 1, seconds, part => offset = Vector2.Lerp(start, goal, part), owner: this));
    }

    public void scrollToEnd()
    {
        stage?.layout();
        scrollTo(farthest);
    }

    /// <summary>Scrolls until the node is completely visible, but not farther than necessary.</summary>
    public void reveal(Node node, float seconds = 0)
    {
        if (content == null || !node.isInside(content))
            return;
        stage?.layout();
        var place = Matrix3x2.Identity;
        for (var above = node; above != null && above != view; above = above.parent)
            place = place * above.toParent * (above.parent == view ? Matrix3x2.Identity : above.parent!.inner);
        var seen = node.area.seenThrough(place);
        var next = Vector2.Max(Vector2.Min(offset, seen.corner), new Vector2(seen.right, seen.bottom) - view.size);
        scrollTo(next, seconds);
    }

    protected override bool stopsPointer => true;

    /// <summary>Whether the view itself can get the focus, so that the arrow keys scroll it. That is so if it contains no controls, for
    /// example only a long text. Otherwise its controls get the focus.</summary>
    public override bool canFocus => farthest != Vector2.Zero && content != null && !holdsControl(content);
    protected internal override ISurface? focusMark => stage?.theme.focus;

    static bool holdsControl(Node node) => node.visible && (node.canFocus || node.hasChildren && node.children.Any(holdsControl));

    protected internal override bool onKey(KeyPress press)
    {
        if (base.onKey(press))
            return true;
        if (!press.isPlain || farthest == Vector2.Zero)
            return false;
        float step = stage!.theme.scrollStep,
            page = MathF.Max(step, view.size.Y - step);
        var goal = press.key switch
        {
            Keys.PageUp => offset - new Vector2(0, page),
            Keys.PageDown => offset + new Vector2(0, page),
            Keys.Home => Vector2.Zero,
            Keys.End => farthest,
            Keys.Up when isFocused => offset - new Vector2(0, step),
            Keys.Down when isFocused => offset + new Vector2(0, step),
            _ => offset,
        };
        if (goal == offset)
            return false;
        var last = offset;
        scrollTo(goal);
        // If the up or down key cannot scroll any farther, the view does not use it. The key then moves the focus to a control outside the
        // view.
        if (isFocused)
            return offset != last || press.key is not (Keys.Up or Keys.Down);
        // The content has been scrolled by a page. The control that is now at the place of the old one gets the focus. If the end was
        // reached, it is the first or last visible control.
        var place = stage.keyboard.focus!.windowCenter;
        if (offset == last || offset != goal || press.key is Keys.Home or Keys.End)
            place = view.windowPoint(press.key is Keys.PageUp or Keys.Home ? Vector2.Zero : view.size);
        else
            place += Vector2.TransformNormal(offset - last, view.toWindow);
        stage.keyboard.focusOn(Keyboard.closest(content!, place), true);
        return true;
    }

    /// <summary>Scrolls the list if this point is near its upper or lower edge. Used while something is being dragged. Returns false if
    /// nothing has moved.</summary>
    internal bool scrollUnder(Vector2 point, float seconds)
    {
        const float edge = 40,
            speed = 600;
        float way =
            point.Y < edge ? -1
            : point.Y > size.Y - edge ? 1
            : 0;
        var last = offset;
        if (way != 0)
            offset += new Vector2(0, way * speed * seconds);
        return offset != last;
    }

    protected internal override bool onWheel(float steps)
    {
        if (base.onWheel(steps))
            return true;
        // Rows that scroll sideways can be very long, so each step of the wheel moves them farther than usual.
        bool isRow = farthest.Y <= 0;
        float way = -steps * MathF.Max(stage?.theme.scrollStep ?? 0, isRow ? size.X / 4 : 0);
        var next = offset + (isRow ? new Vector2(way, 0) : new(0, way));
        running?.stop();
        var last = offset;
        offset = next;
        // If the list cannot scroll any farther, returns false, so that the wheel scrolls the list around it.
        return offset != last;
    }

    protected override Vector2 measureContent(Vector2 room)
    {
        var size = content?.measure(free(room)) ?? Vector2.Zero;
        // If the content is larger than the room, the scroll bar needs additional room beside it. The view itself is never larger than its
        // room.
        if (scrolls.HasFlag(Stretch.Height) && size.Y > room.Y)
            size.X += beside;
        if (scrolls.HasFlag(Stretch.Width) && size.X > room.X)
            size.Y += beside;
        return Vector2.Min(size, room);
    }

    protected override void arrangeContent(Rect room)
    {
        var size = content?.measure(free(room.size)) ?? Vector2.Zero;
        bool high = scrolls.HasFlag(Stretch.Height) && size.Y > room.height + .5f;
        bool wide = scrolls.HasFlag(Stretch.Width) && size.X > room.width + .5f;
        var seen = room with { width = room.width - (high ? beside : 0), height = room.height - (wide ? beside : 0) };
        upright.touchable = high;
        level.touchable = wide;
        upright.alpha = high ? 1 : 0;
        level.alpha = wide ? 1 : 0;
        float thick = stage?.theme.scrollBarWidth ?? 0;
        place(view, seen);
        place(upright, new(room.right - thick, seen.y, thick, seen.height));
        place(level, new(seen.x + barInset, room.bottom - thick, seen.width - 2 * barInset, thick));
        // If the content has become shorter, it would otherwise stay scrolled beyond its end. Setting the offset limits it.
        offset = offset;
    }

    /// <summary>How far the horizontal scroll bar stays away from the left and right edge. Set this if the content does too.</summary>
    public float barInset { get; init; }

    float beside => stage == null ? 0 : stage.theme.scrollBarWidth + stage.theme.scrollBarGap;

    Vector2 free(Vector2 room) =>
        new(
            scrolls.HasFlag(Stretch.Width) ? float.PositiveInfinity : room.X,
            scrolls.HasFlag(Stretch.Height) ? float.PositiveInfinity : room.Y
        );

    static void place(Node node, Rect slot)
    {
        node.measure(slot.size);
        node.arrange(slot);
    }

    sealed class View(ScrollView owner) : Node
    {
        protected internal override Matrix3x2 inner => Matrix3x2.CreateTranslation(-owner.offset);

        protected override Vector2 measureContent(Vector2 room) => room;

        protected override void arrangeContent(Rect room)
        {
            if (owner.content is not { } content)
                return;
            var size = content.measure(owner.free(room.size));
            content.arrange(new(Vector2.Zero, Vector2.Max(size, room.size)));
        }
    }

    sealed class Bar(ScrollView owner, bool upright) : Node
    {
        const float shortest = 28;
        float grip;

        protected override bool isSingleShape => false;
        protected override bool stopsPointer => true;

        protected override Vector2 measureContent(Vector2 room) => room;

        protected internal override bool takes(PointerButton button) => button == PointerButton.Left;

        float length => along(size);
        float farthest => along(owner.farthest);
        float knob => MathF.Min(length, MathF.Max(shortest, length * length / MathF.Max(1, length + farthest)));
        float start => farthest > 0 ? along(owner.offset) / farthest * (length - knob) : 0;

        float along(Vector2 vector) => upright ? vector.Y : vector.X;

        protected internal override void onPress(Press press)
        {
            float at = along(press.at);
            // If the user presses beside the knob of the scroll bar, the middle of the knob moves to this place.
            grip = at >= start && at < start + knob ? at - start : knob / 2;
            follow(at);
        }

        protected internal override void onPointerMoved(Vector2 at)
        {
            if (isHeld)
                follow(along(at));
        }

        void follow(float at)
        {
            float goal = (at - grip) / MathF.Max(1, length - knob) * farthest;
            owner.scrollTo(upright ? owner.offset with { Y = goal } : owner.offset with { X = goal });
        }

        protected override void paint(IPainter painter)
        {
            stage!.theme.scrollTrack.paint(painter, area);
            stage.theme.scrollKnob.paint(painter, upright ? new(0, start, size.X, knob) : new(start, 0, knob, size.Y));
        }
    }
}
