namespace Orvane.Stage;

/// <summary>Ignores presses that would hit something at which the user has not aimed: any press just after a screen has opened, and the
/// second press of a double click if it would hit another control than the first one. Many users double-click where one click is enough,
/// and the first click may already have opened something else under the pointer.</summary>
sealed class Clicks(StageRoot stage)
{
    const float doubleClick = .5f;

    /// <summary>How many seconds a new screen is open before the user can have seen it and aimed at something on it.</summary>
    const float unseen = .3f;

    // The nodes that contained the first clicked node, from the inside outwards. They are remembered because that node may leave the stage.
    readonly List<Node> below = [];
    Node? first;
    Type? kind;
    string? words;
    PointerButton button;
    Vector2 place;
    double since = double.NegativeInfinity,
        openedAt = double.NegativeInfinity;

    /// <summary>Makes the next press count as a single click, even if it follows quickly on another one or on the opening of a
    /// screen.</summary>
    public void forget() => since = openedAt = double.NegativeInfinity;

    /// <summary>Called when a screen opens in front of others.</summary>
    public void begin(Screen screen) => openedAt = screen.isPassing ? double.NegativeInfinity : stage.seconds;

    /// <summary>Whether a screen has opened so recently that the user cannot have seen it yet. What is visible behind it may now react to a
    /// click in another way too.</summary>
    public bool isTooEarly => stage.seconds - openedAt < unseen;

    /// <summary>Called when a node has left the stage. This class then forgets the node. Otherwise the whole war to which the node belongs
    /// would stay in memory.</summary>
    public void forget(Node gone)
    {
        below.Remove(gone);
        if (gone == first)
            first = null;
    }

    public bool isMeant(Node? taker, PointerButton pressed)
    {
        if (isTooEarly || isSecond(pressed) && (taker == null || !isSame(taker) && !isSuccessor(taker)))
            return false;
        (first, kind, words, button, place, since) = (taker, taker?.GetType(), wordsOn(taker), pressed, stage.pointer.at, stage.seconds);
        below.Clear();
        for (var node = taker?.parent; node is not (null or Screen or Popup); node = node.parent)
            below.Add(node);
        return true;
    }

    /// <summary>Whether a press of this button now is the second one of a double click.</summary>
    public bool isSecond(PointerButton pressed) =>
        pressed == button && stage.seconds - since < doubleClick && Vector2.Distance(stage.pointer.at, place) <= Pointer.slip * stage.scale;

    /// <summary>Whether the node is the control that got the first press of a double click. A button that has another text now counts as
    /// another control, because it does something else.</summary>
    bool isSame(Node taker) => taker == first && wordsOn(taker) == words;

    static string? wordsOn(Node? taker) => (taker as Button)?.text;

    /// <summary>Whether the node has taken the place of the control that got the first press of a double click. That control may have left
    /// the stage, for example because its row was removed and the next row has moved up. Both must have the same type and be in the same
    /// list.</summary>
    bool isSuccessor(Node taker) =>
        first == null && taker.GetType() == kind && below is [var list and (Line or Grid), ..] && taker.isInside(list);
}
