namespace Orvane.Stage;

/// <summary>What a person could use now: seen, enabled and not covered by a screen that keeps all input to itself.</summary>
sealed class Sight
{
    public Sight(StageRoot stage)
    {
        if (stage.popup is { } popup)
            look(popup, false, false);
        else
            foreach (var screen in stage.screens.all.Reverse())
            {
                look(screen, false, false);
                if (screen.isModal)
                    break;
            }
    }

    /// <summary>Buttons, rows, fields and whatever else answers to a click by itself.</summary>
    public List<Node> controls { get; } = [];

    /// <summary>What the pointer can pull away.</summary>
    public List<Node> movable { get; } = [];

    /// <summary>All that the pointer meets and that does something, the ground of a map included.</summary>
    public List<Node> things { get; } = [];

    /// <summary>The next thing to do, as it stands out for everybody.</summary>
    public Node? main { get; private set; }

    void look(Node node, bool takes, bool moves)
    {
        if (!node.visible || !node.enabled || !node.touchable || node.alpha <= 0)
            return;
        bool isOwn = node.takes(PointerButton.Left);
        takes |= isOwn;
        moves |= node.dragged != null;
        bool isPiece = takes && (node.solid == true || node.entered != null);
        if ((isOwn || isPiece || node.dropped != null || node.canFocus) && node.hiddenBy == null)
        {
            things.Add(node);
            if (node.canFocus || node.clicked != null)
                controls.Add(node);
            if (moves && (node.dragged != null || node.entered != null))
                movable.Add(node);
            if (node is Button { isMain: true } or Control { shortcut: Keys.Enter })
                main ??= node;
        }
        if (node.hasChildren)
            foreach (var child in node.children)
                look(child, takes, moves);
    }
}
