namespace Orvane.Stage;

/// <summary>Whoever is used to double clicks presses twice where once is enough. By then something else may lie
/// under the pointer, at which he never aimed: the second press is only for what the first one has hit.</summary>
sealed class Clicks(StageRoot stage)
{
    const float doubleClick = .5f,
        sway = 6;

    // What it lay on, as far as that is still there.
    readonly List<Node> below = [];
    Node? first;
    Type? kind;
    PointerButton button;
    Vector2 place;
    double since = double.NegativeInfinity;

    /// <summary>The next press is a new one, however soon it comes.</summary>
    public void forget() => since = double.NegativeInfinity;

    /// <summary>Nothing that has left the stage is held on to: a whole war may hang on it.</summary>
    public void forget(Node gone)
    {
        below.Remove(gone);
        if (gone == first)
            first = null;
    }

    public bool isMeant(Node? taker, PointerButton pressed)
    {
        if (isSecond(pressed) && (taker == null || taker != first && !isSuccessor(taker)))
            return false;
        (first, kind, button, place, since) = (taker, taker?.GetType(), pressed, stage.pointer.at, stage.seconds);
        below.Clear();
        for (var node = taker?.parent; node is not (null or Screen or Popup); node = node.parent)
            below.Add(node);
        return true;
    }

    bool isSecond(PointerButton pressed) =>
        pressed == button && stage.seconds - since < doubleClick && Vector2.Distance(stage.pointer.at, place) <= sway * stage.scale;

    /// <summary>A list that was built anew has the same control there again, or the next row in place of one that was moved away.</summary>
    bool isSuccessor(Node taker) =>
        first == null && taker.GetType() == kind && below is [var list and (Line or Grid), ..] && taker.isInside(list);
}
