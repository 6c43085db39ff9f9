namespace Orvane.App;

/// <summary>Defines the keys for the map and what the mouse buttons do, and changes the shape of the pointer.</summary>
sealed class InputManager(StageRoot stage)
{
    const float secondsEach = .2f;

    public static readonly Keys[] zoomIn = [Keys.OemPlus, Keys.Add],
        zoomOut = [Keys.OemMinus, Keys.Subtract],
        moveMapLeft = [Keys.Q, Keys.Left],
        moveMapRight = [Keys.D, Keys.Right],
        moveMapUp = [Keys.Z, Keys.Up],
        moveMapDown = [Keys.S, Keys.Down];

    /// <summary>The key that does the same as the right mouse button: it shows information about a unit, a region or a town.</summary>
    public const Keys askAbout = Keys.I;

    /// <summary>The keys that select the player's next stack, open the next town, and make the selected stack stay where it is for the rest
    /// of the phase.</summary>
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

    // Returns what a mouse button does. Players can give the task of another button to the left one. That other button then does what the
    // left one usually does.
    static SelectionModeType inPlaceOf(SelectionModeType mode) => leftButton == mode ? SelectionModeType.Main : mode;

    /// <summary>Whether one of the keys is held down. Always false while Control is held, because letters have another meaning
    /// then.</summary>
    public static bool isHeld(Keyboard keyboard, Keys[] keys) => !keyboard.control && Array.Exists(keys, keyboard.isHeld);

    public CursorType cursor { get; private set; }

    /// <summary>Changes the shape of the pointer. If there is no picture for the new shape, the old one is kept.</summary>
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
        // The point at which the pointer clicks is the middle of its picture.
        return new(pictures, new(pictures[0].width / 2, pictures[0].height / 2), secondsEach);
    }

    public static bool isAnimatedCursor(CursorType cursor) => cursor is >= CursorType.Fusion and <= CursorType.Loading;
}
