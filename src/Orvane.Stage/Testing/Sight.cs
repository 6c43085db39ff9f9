namespace Orvane.Stage;

/// <summary>Lists everything that a person could use on the screen now. Leaves out nodes that are hidden, disabled or blocked by another
/// screen.</summary>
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

    /// <summary>Everything that can be clicked: buttons, rows of lists, text fields and so on.</summary>
    public List<Node> controls { get; } = [];

    /// <summary>Nodes that can be dragged.</summary>
    public List<Node> movable { get; } = [];

    /// <summary>Everything that reacts to the pointer, including the map itself.</summary>
    public List<Node> things { get; } = [];

    /// <summary>The main button of the screen, or another control that is clicked when Enter is pressed.</summary>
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
