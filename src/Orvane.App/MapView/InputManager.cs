namespace Orvane.App;

/// <summary>The keys of the game's screen, what the buttons of the mouse mean, and the shape of the pointer.</summary>
sealed class InputManager(StageRoot stage)
{
    const float secondsEach = .2f;

    public static readonly Keys[] zoomIn = [Keys.OemPlus, Keys.Add],
        zoomOut = [Keys.OemMinus, Keys.Subtract],
        moveMapLeft = [Keys.Q, Keys.Left],
        moveMapRight = [Keys.D, Keys.Right],
        moveMapUp = [Keys.Z, Keys.Up],
        moveMapDown = [Keys.S, Keys.Down];

    /// <summary>What the right button does: tells all that is known of a unit, a region or a town.</summary>
    public const Keys askAbout = Keys.I;

    /// <summary>The player's stacks and towns one after the other; and leaving a stack where it is for this phase.</summary>
    public const Keys nextStack = Keys.N,
        nextTown = Keys.T,
        holdStack = Keys.Space;

    public const Keys screenshot = Keys.F11,
        screenshotHD = Keys.F12,
        debug = Keys.F1,
        debugRegionGradeShow = Keys.F2,
        debugUnitsGradeShow = Keys.F3,
        debugRegionStateShow = Keys.F4,
        debugAIPathConfig = Keys.F5,
        debugTimeScaleUp = Keys.P,
        debugTimeScaleDown = Keys.M;

    public static SelectionModeType leftButton { get; set; } = SelectionModeType.Main;

    public static SelectionModeType selectionMode(PointerButton button) =>
        button switch
        {
            PointerButton.Left => leftButton,
            PointerButton.Right => inPlaceOf(SelectionModeType.Alternative),
            PointerButton.Middle => inPlaceOf(SelectionModeType.SecondAlternative),
            _ => SelectionModeType.Undefined,
        };

    // The left button has taken its part, and leaves its own.
    static SelectionModeType inPlaceOf(SelectionModeType mode) => leftButton == mode ? SelectionModeType.Main : mode;

    /// <summary>Letters typed with Control belong to somebody else.</summary>
    public static bool isHeld(Keyboard keyboard, Keys[] keys) => !keyboard.control && Array.Exists(keys, keyboard.isHeld);

    public CursorType cursor { get; private set; }

    /// <summary>A pointer that no picture shows leaves the last one.</summary>
    public void setMouseCursor(CursorType cursor)
    {
        if (this.cursor == cursor)
            return;
        this.cursor = cursor;
        if (shapeOf(cursor, stage) is { } shape)
            stage.usualPointer = shape;
    }

    public static PointerShape? shapeOf(CursorType cursor, StageRoot stage)
    {
        string name = PathGameData.fullnameToCursors(cursor.ToString());
        string[] files =
            isAnimatedCursor(cursor) && Directory.Exists(name) ? [.. Directory.GetFiles(name, "*.png").Order(StringComparer.Ordinal)]
            : File.Exists(name + ".png") ? [name + ".png"]
            : [];
        Picture[] pictures = [.. files.Select(stage.pictures.get).OfType<Picture>()];
        if (pictures.Length == 0)
            return null;
        // All point with the middle of their picture: the tip of the arrow lies there.
        return new(pictures, new(pictures[0].width / 2, pictures[0].height / 2), secondsEach);
    }

    public static bool isAnimatedCursor(CursorType cursor) => cursor is >= CursorType.Fusion and <= CursorType.Loading;
}
