namespace Orvane.Stage;

/// <summary>A random test player. It sees only what a person would see, and clicks, drags and types without any plan. So it can test every
/// screen, also new ones. The same random numbers in `chance` lead to the same actions. `used` counts how often each thing was
/// used.</summary>
public sealed partial class BlindHand(StageHand hand, Random chance, Dictionary<(string screen, string thing), int> used)
{
    const int remembered = 30;

    /// <summary>The prefix for entries in `used` which say that a node was covered by another one when the test player tried to click
    /// it.</summary>
    public const string covered = "covered:";

    readonly Queue<string> last = [];

    StageRoot stage => hand.stage;

    /// <summary>The last actions of the test player. The newest one is the last.</summary>
    public IReadOnlyCollection<string> lastActs => last;

    /// <summary>Errors that were found with double clicks: the second press has hit another node than the first one.</summary>
    public List<string> strays { get; } = [];

    /// <summary>Whether the test player uses the mouse. `hasKeys` is the same for the keyboard. Set `hasMouse` to false to test the game
    /// with the keyboard alone, or `hasKeys` to test it with the mouse alone.</summary>
    public bool hasMouse { get; init; } = true;
    public bool hasKeys { get; init; } = true;

    public void act()
    {
        stage.layout();
        if (hasMouse)
            reach();
        else if (stage.keyboard.focus is TextField && chance.Next(3) == 0)
            write();
        else if (chance.Next(4) == 0)
            press(Keys.Enter);
        else
            tapKey();
        hand.run(hand.frame * chance.Next(1, 4));
    }

    void reach()
    {
        var seen = new Sight(stage);
        if (seen.main is { } main && chance.Next(100) < (stage.screens.top!.isModal ? 40 : 12))
            click(main);
        else
            actAnyhow(seen);
    }

    void actAnyhow(Sight seen)
    {
        switch (chance.Next(100))
        {
            case < 33 when seen.controls.Count > 0:
                use(any(seen.controls));
                break;
            case < 70 when seen.movable.Count > 0:
                drag(any(seen.movable), seen);
                break;
            case < 78 when seen.things.Count > 0:
                click(any(seen.things));
                break;
            case < 82 when seen.things.Count > 0:
                click(any(seen.things), PointerButton.Right);
                break;
            case < 85 when seen.things.Count > 0:
                rest(any(seen.things));
                break;
            case < 87:
                turnWheel();
                break;
            default:
                if (hasKeys)
                    tapKey();
                break;
        }
    }

    T any<T>(IReadOnlyList<T> items) => items[chance.Next(items.Count)];

    void use(Node control)
    {
        if (control is Slider)
        {
            point(control);
            stage.pointer.press();
            note("slide", control);
            stage.pointer.moveTo(placeIn(control));
            stage.pointer.release();
            return;
        }
        click(control);
        if (control is TextField && hasKeys)
            write();
    }

    void click(Node node, PointerButton button = PointerButton.Left)
    {
        if (!point(node))
            return;
        bool isCovered = stage.pointer.top?.isInside(node) != true;
        note(
            isCovered ? covered
                : button == PointerButton.Left ? "click"
                : "right click",
            node
        );
        if (chance.Next(5) > 0)
        {
            press(button);
            return;
        }
        // Presses the button a second time after 80 to 450 ms, as in a quick or slow double click. The button is held down for half of this
        // time.
        float usual = hand.frame;
        hand.frame = chance.Next(80, 450) / 2000f;
        var hit = press(button);
        hand.run();
        note("again", node);
        // The second press of a double click must not press another control. The only exception is a control of the same type that has
        // replaced the first one, for example the next row of a list.
        if (hit != null && press(button) is { } other && other != hit && (hit.stage != null || other.GetType() != hit.GetType()))
            strays.Add($"A double click on {wordsOf(node)} presses {wordsOf(other)} as well.");
        hand.frame = usual;
    }

    /// <summary>Presses and releases a mouse button. Returns the node that has reacted to it.</summary>
    Node? press(PointerButton button)
    {
        stage.pointer.press(button);
        var hit = stage.pointer.held;
        hand.run();
        stage.pointer.release(button);
        return hit;
    }

    /// <summary>Keeps the pointer on the node until its tooltip appears.</summary>
    void rest(Node node)
    {
        if (!point(node))
            return;
        note("rest on", node);
        hand.run(2);
    }

    void drag(Node node, Sight seen)
    {
        if (!point(node))
            return;
        note("drag", node);
        stage.pointer.press();
        for (int leg = chance.Next(1, 4); leg > 0; leg--)
        {
            // Three of four drags lead to something nearby, as with real players.
            var near = seen.things.OrderBy(thing => Vector2.DistanceSquared(thing.windowCenter, stage.pointer.at)).Take(12).ToList();
            var goal = any(chance.Next(4) == 0 ? seen.things : near);
            if (goal.stage == null)
                continue;
            note("  to", goal);
            var (from, to) = (stage.pointer.at, placeIn(goal));
            for (int step = 1; step <= 3; step++)
                stage.pointer.moveTo(Vector2.Lerp(from, to, step / 3f));
            hand.run();
        }
        if (hasKeys && chance.Next(30) == 0)
            press(Keys.Escape);
        stage.pointer.release();
    }

    void turnWheel()
    {
        int steps = chance.Next(-3, 4);
        note($"wheel {steps}");
        stage.pointer.wheel(steps);
    }

    /// <summary>Moves the pointer to the node. Returns false if the node has disappeared.</summary>
    bool point(Node node)
    {
        if (node.stage == null)
            return false;
        stage.pointer.moveTo(placeIn(node));
        hand.run();
        return node.stage != null;
    }

    /// <summary>Returns a random point at which the pointer hits this node. Several points are tried, because the node may not be a
    /// rectangle, or another one may cover a part of it.</summary>
    Vector2 placeIn(Node node)
    {
        for (int tries = 0; tries < 4; tries++)
        {
            var place = node.windowPoint(node.reach.corner + node.reach.size * new Vector2(chance.NextSingle(), chance.NextSingle()));
            if (stage.hit(place)?.isInside(node) == true)
                return place;
        }
        return node.windowCenter;
    }

    void note(string what, Node? node = null)
    {
        string screen = node?.screen?.name ?? stage.screens.top?.name ?? "no screen";
        if (node != null)
        {
            var key = (screen, what == covered ? $"{covered} {wordsOf(node)}" : wordsOf(node));
            used[key] = used.GetValueOrDefault(key) + 1;
            what += " " + wordsOf(node);
        }
        last.Enqueue($"{screen}: {what}");
        if (last.Count > remembered)
            last.Dequeue();
    }

    static string wordsOf(Node node)
    {
        if (node is not Control)
            return node.ToString();
        if ((labelIn(node)?.text ?? node.tip) is not { Length: > 0 } text)
            return $"{node} in {node.parent}";
        return $"{node} '{(text.Length > 40 ? text[..40] : text).ReplaceLineEndings(" ")}'";
    }

    static Label? labelIn(Node node) =>
        node as Label ?? (node.hasChildren ? node.children.Select(labelIn).FirstOrDefault(label => label != null) : null);
}
