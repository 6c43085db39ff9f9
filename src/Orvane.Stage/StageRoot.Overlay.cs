namespace Orvane.Stage;

public sealed partial class StageRoot
{
    const float tipGap = 22;

    Node? shownTip;

    /// <summary>The drop-down list or menu that is open in front of all screens. Null if there is none. It gets all keys and clicks first.
    /// A click outside it only closes it.</summary>
    public Popup? popup { get; internal set; }

    internal void hideTip()
    {
        shownTip?.remove();
        shownTip = null;
        pointer.rest = 0;
    }

    /// <summary>The node whose tooltip appears if the user does nothing for a moment. It is the focused control if the keyboard was used
    /// last, otherwise the node under the pointer. Null if neither has a tooltip.</summary>
    Node? resting =>
        restingByKeys is { } control ? withTip(control)
        : withTip(pointer.top) is { } node && node == pointer.pointedAt ? node
        : null;

    Node? restingByKeys =>
        keyboard is { showsFocus: true, wasLast: true, focus: { isSeen: true, hiddenBy: null } control } ? control : null;

    /// <summary>Returns the nearest node with a tooltip: this one, or one of the nodes around it. Null if there is none.</summary>
    internal static Node? withTip(Node? node)
    {
        while (node != null && string.IsNullOrEmpty(node.tip) && node.tipContent == null)
            node = node.parent;
        return node;
    }

    void updateTip(float passed)
    {
        if (shownTip != null || pointer.held != null || pointer.carried != null || resting is not { } rested)
            return;
        pointer.rest += passed;
        if (pointer.rest >= (rested.tipDelay ?? theme.tipDelay))
            showTip(rested);
    }

    void showTip(Node node)
    {
        var content = node.tipContent?.Invoke();
        if (content == null && string.IsNullOrEmpty(node.tip))
            return;
        shownTip = overlay.add(
            new Node
            {
                name = "tip",
                touchable = false,
                surface = theme.tip,
                color = theme.tipText,
                padding = theme.tipPadding,
                maxWidth = theme.tipWidth,
                children =
                {
                    content
                        ?? new Label(node.tip!) { font = theme.small, wrap = true },
                },
            }
        );
        layout();
        shownTip.position = placeBeside(node, shownTip.size);
    }

    /// <summary>Returns the place for a tooltip. It is below the pointer, or above it in the lower part of the screen, so that it covers as
    /// few controls as possible. It never covers a control that has got the focus by a key.</summary>
    Vector2 placeBeside(Node node, Vector2 size)
    {
        const float farthest = 160;
        var marked = restingByKeys;
        var control = marked ?? node;
        var at = (marked?.windowCenter ?? pointer.at) / scale;
        float top = control.windowPoint(Vector2.Zero).Y / scale,
            below = marked != null ? marked.windowPoint(marked.size).Y / scale + tipGap / 2 : at.Y + tipGap,
            above = (marked != null || at.Y - top < 60 ? top : at.Y) - size.Y - tipGap / 2;
        if (at.Y < height * .7f && below + size.Y <= height || above < 0)
            return new(inside(at.X), MathF.Max(0, MathF.Min(below, height - size.Y)));
        // Tries places farther and farther above the pointer until the tooltip covers no other control. In a menu, there is usually room at
        // the right end of the entry.
        var end = control.windowPoint(control.size * new Vector2(1, .5f)) / scale + new Vector2(tipGap, -size.Y) / 2;
        end.Y = Math.Clamp(end.Y, 0, MathF.Max(0, height - size.Y));
        for (float raised = 0; raised <= farthest && above > raised; raised += 32)
        {
            foreach (float x in (ReadOnlySpan<float>)[inside(at.X), inside(at.X - size.X)])
                if (isFree(new(x, above - raised)))
                    return new(x, above - raised);
            if (end.X == inside(end.X) && isFree(end))
                return end;
        }
        return new(inside(at.X), above);

        bool isFree(Vector2 place) => node.screen is not { } screen || !hidesControl(screen, new(place.X, place.Y, size.X, size.Y));
        float inside(float x) => Math.Clamp(x, 0, MathF.Max(0, this.size.X - size.X));
    }

    /// <summary>Whether a tooltip in this area would cover a control, or a text that tells the player what to do. The area is in stage
    /// units. Rows that are scrolled out of sight do not count.</summary>
    bool hidesControl(Node parent, Rect area)
    {
        foreach (var node in parent.children)
        {
            if (!node.visible || !node.isEnabled)
                continue;
            var common = area;
            bool isKeptFree = node is Control or Label { isInstruction: true };
            if (node.clip || isKeptFree)
            {
                var corner = node.windowPoint(Vector2.Zero) / scale;
                common = area.common(new(corner, node.windowPoint(node.size) / scale - corner));
            }
            if (!common.isEmpty && (isKeptFree || hidesControl(node, common)))
                return true;
        }
        return false;
    }

    /// <summary>Draws the mark around the focused control. It is drawn in front of all screens, because lists and neighbouring controls
    /// could otherwise cover a part of it.</summary>
    sealed class FocusMark : Node
    {
        public FocusMark()
        {
            name = "focus";
            stretch = Stretch.Both;
            touchable = false;
        }

        protected override void paint(IPainter painter)
        {
            if (stage!.keyboard is not { showsFocus: true, focus: { isSeen: true } node })
                return;
            if (node.focusMark is not { } mark || node.hiddenBy != null || !Matrix3x2.Invert(toWindow, out var back))
                return;
            painter.place = node.toWindow * back * painter.place;
            for (var above = node; above != null; above = above.parent)
                painter.alpha *= above.alpha;
            mark.paint(painter, node.area);
        }
    }
}
