namespace Orvane.Stage;

/// <summary>Lets tests use a stage as a person would: it runs the frames, moves the pointer, clicks and types. This works with and without
/// a window.</summary>
public class StageHand(StageRoot stage)
{
    /// <summary>How many seconds pass in each frame. With longer frames, a test needs fewer of them and is quicker.</summary>
    public float frame { get; set; } = 1 / 60f;

    public StageRoot stage { get; } = neverFull(stage);

    /// <summary>Called after each frame. Tests with a window use this to draw the stage.</summary>
    public Action? afterFrame { get; set; }

    /// <summary>Switches off the time limit for the work in a frame. Otherwise a test could need more frames on a slow computer than on a
    /// fast one.</summary>
    static StageRoot neverFull(StageRoot stage)
    {
        stage.fullFrame = double.PositiveInfinity;
        return stage;
    }

    public void run(float seconds = 0)
    {
        do
        {
            stage.update(frame);
            afterFrame?.Invoke();
            seconds -= frame;
        } while (seconds > frame / 2);
    }

    /// <summary>Runs frames until the asynchronous code has finished. If it has thrown an exception, that is thrown again.</summary>
    public void play(Func<Task> flow, float longest = 60)
    {
        Task running;
        using (stage.loop.hold())
            running = flow();
        runUntil(() => running.IsCompleted, longest, "the flow is over");
        running.GetAwaiter().GetResult();
    }

    public void runUntil(Func<bool> reached, float longest = 60, string what = "it is reached")
    {
        for (float passed = 0; !reached(); passed += frame)
        {
            if (passed > longest)
                throw new TimeoutException(
                    $"After {longest} seconds still waiting until {what}. Open: {string.Join(", ", stage.screens.all.Select(screen => screen.name))}"
                );
            run();
        }
    }

    public void click(Node node, PointerButton button = PointerButton.Left)
    {
        point(node);
        pressAnew(button);
        run();
        stage.pointer.release(button);
        run();
    }

    public void doubleClick(Node node)
    {
        click(node);
        stage.pointer.press();
        run();
        stage.pointer.release();
        run();
    }

    /// <summary>Presses the mouse button, and makes sure that this is not treated as the second press of a double click. Scripts click
    /// faster than people, and each of their clicks must count.</summary>
    void pressAnew(PointerButton button = PointerButton.Left)
    {
        stage.pointer.clicks.forget();
        stage.pointer.press(button);
    }

    public void point(Node node)
    {
        stage.layout();
        stage.pointer.moveTo(node.windowCenter);
        run();
    }

    public void drag(Node from, Node to) => drag(from, to.windowCenter);

    /// <summary>Moves the pointer in several steps, as a person would.</summary>
    public void drag(Node from, Vector2 to)
    {
        point(from);
        var start = stage.pointer.at;
        pressAnew();
        for (int step = 1; step <= 5; step++)
        {
            stage.pointer.moveTo(Vector2.Lerp(start, to, step / 5f));
            run();
        }
        stage.pointer.release();
        run();
    }

    public void tap(Keys key, bool control = false, bool shift = false)
    {
        if (control)
            stage.keyboard.press(Keys.LeftControl);
        if (shift)
            stage.keyboard.press(Keys.LeftShift);
        stage.pointer.clicks.forget();
        stage.keyboard.tap(key);
        if (control)
            stage.keyboard.release(Keys.LeftControl);
        if (shift)
            stage.keyboard.release(Keys.LeftShift);
        run();
    }

    public void type(string letters)
    {
        foreach (var letter in letters.EnumerateRunes())
            stage.keyboard.type(letter.ToString());
        run();
    }

    /// <summary>Returns the first visible node of this type. The topmost screen is searched first. Throws an exception if there is
    /// none.</summary>
    public T find<T>(Predicate<T>? wanted = null)
        where T : Node => all(wanted).FirstOrDefault() ?? throw new InvalidOperationException($"No such {typeof(T).Name} can be seen.");

    public Button button(string text) => find<Button>(button => button.text == text);

    public IEnumerable<T> all<T>(Predicate<T>? wanted = null)
        where T : Node =>
        new[] { stage.overlay }
            .Concat(stage.screens.all.Reverse())
            .SelectMany(within)
            .OfType<T>()
            .Where(node => wanted?.Invoke(node) ?? true);

    static IEnumerable<Node> within(Node node) => node.visible ? node.children.SelectMany(within).Prepend(node) : [];
}
