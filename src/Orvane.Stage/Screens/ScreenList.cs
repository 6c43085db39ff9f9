namespace Orvane.Stage;

/// <summary>The screens that are open now. The last one is in front of all others. Opening a screen does not close those behind
/// it.</summary>
public sealed class ScreenList
{
    readonly StageRoot stage;
    readonly List<Screen> open = [];
    readonly Dictionary<string, Func<Screen>> known = [];

    internal ScreenList(StageRoot stage) => this.stage = stage;

    public event Action<Screen>? loaded;
    public event Action<Screen>? closed;

    public IReadOnlyList<Screen> all => open;
    public Screen? top => open.Count > 0 ? open[^1] : null;

    public bool contains(Screen screen) => open.Contains(screen);

    public bool contains(string name) => open.Exists(screen => screen.name == name);

    /// <summary>Gives a screen a name. Code that does not know its class can then open it by this name.</summary>
    public void define(string name, Func<Screen> build) => known[name] = build;

    public Screen push(string name) => push(build(name));

    /// <summary>Opens the screen in front of all others.</summary>
    public T push<T>(T screen)
        where T : Screen
    {
        if (open.Contains(screen))
            throw new InvalidOperationException($"The screen {screen.name} is open already.");
        stage.popup?.close();
        if (!screen.isAside && top is { } below)
        {
            below.lastFocus = stage.keyboard.focus;
            stage.keyboard.focusOn(null, stage.keyboard.showsFocus);
            stage.pointer.clicks.begin(screen);
        }
        open.Add(screen);
        stage.screenLayer.add(screen);
        screen.loaded();
        loaded?.Invoke(screen);
        return screen;
    }

    public Screen pushAlone(string name) => pushAlone(build(name));

    /// <summary>Closes all open screens and then opens this one.</summary>
    public T pushAlone<T>(T screen)
        where T : Screen
    {
        while (top is { } other)
            close(other);
        stage.pictures.beginScene();
        return push(screen);
    }

    /// <summary>Closes the screen. Returns false if it was not open.</summary>
    public bool close(Screen screen)
    {
        bool wasTop = screen == top;
        if (!open.Remove(screen))
            return false;
        // If a drop-down list is open, it belongs to a control on the topmost screen. It is closed together with this screen.
        if (wasTop)
            stage.popup?.close();
        screen.remove();
        if (wasTop && !screen.isAside && top?.lastFocus is { stage: not null } focus)
            stage.keyboard.focusOn(focus, stage.keyboard.showsFocus);
        screen.closed();
        closed?.Invoke(screen);
        return true;
    }

    Screen build(string name)
    {
        if (!known.TryGetValue(name, out var build))
            throw new ArgumentException($"There is no screen \"{name}\".");
        var screen = build();
        screen.name = name;
        return screen;
    }
}
