namespace Orvane.Stage;

/// <summary>Whoever is used to double clicks presses twice where once is enough. By then something else may lie
/// under the pointer, at which he never aimed: the second press is only for what the first one has hit.</summary>
sealed class Clicks(StageRoot stage)
{
    const float doubleClick = .5f,
        sway = 6;

    // All that the control lay on is known also when it has gone.
    readonly List<Node> below = [];
    Node? first;
    PointerButton button;
    Vector2 place;
    double since = double.NegativeInfinity;

    /// <summary>The next press is a new one, however soon it comes.</summary>
    public void forget() => since = double.NegativeInfinity;

    public bool isMeant(Node? taker, PointerButton pressed)
    {
        if (isSecond(pressed) && taker != first && !isSuccessor(taker))
            return false;
        (first, button, place, since) = (taker, pressed, stage.pointer.at, stage.seconds);
        below.Clear();
        for (var node = taker?.parent; node is not (null or Screen or Popup); node = node.parent)
            below.Add(node);
        return true;
    }

    bool isSecond(PointerButton pressed) =>
        pressed == button && stage.seconds - since < doubleClick && Vector2.Distance(stage.pointer.at, place) <= sway * stage.scale;

    /// <summary>A list that was built anew has the same control there again, or the next row in place of one that was moved away.</summary>
    bool isSuccessor(Node? taker) =>
        first is { stage: null }
        && taker?.GetType() == first.GetType()
        && below.Find(node => node.stage != null) is var list and (Line or Grid)
        && taker.isInside(list);
}
