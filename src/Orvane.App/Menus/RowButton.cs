namespace Orvane.App;

/// <summary>The first button of a list's row: it stands out while the row lies under the pointer or has the keys.</summary>
sealed class RowButton(Control row, string text) : Button(text)
{
    static readonly ControlStyle asleep = GameTheme.button with
    {
        normal = GameTheme.button.disabled,
        hover = GameTheme.button.disabled,
        pressed = GameTheme.button.disabled,
        text = Palette.disabledText,
        height = 38,
    };

    /// <summary>It leads nowhere now, but a click still says why.</summary>
    public bool sleeps { get; init; }

    protected override ControlStyle usualStyle =>
        sleeps ? asleep
        : row.isUnderPointer || row.showsFocus || showsFocus ? GameTheme.mainButton with { height = 38 }
        : GameTheme.button with { height = 38 };
}
