namespace Orvane.App;

/// <summary>The first button in a row of a list. Stands out while the row is below the pointer or has the focus.</summary>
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

    /// <summary>The button looks disabled, but a click still explains why.</summary>
    public bool sleeps { get; init; }

    protected override ControlStyle usualStyle =>
        sleeps ? asleep
        : row.isUnderPointer || row.showsFocus || showsFocus ? GameTheme.mainButton with { height = 38 }
        : GameTheme.button with { height = 38 };
}
