namespace Orvane.App;

/// <summary>The main button in a row of a list. It is highlighted while the pointer or the focus is on the row.</summary>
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

    /// <summary>Whether the button looks disabled although it can be clicked. A click then explains why the action is not
    /// possible.</summary>
    public bool sleeps { get; init; }

    protected override ControlStyle usualStyle =>
        sleeps ? asleep
        : row.isUnderPointer || row.showsFocus || showsFocus ? GameTheme.mainButton with { height = 38 }
        : GameTheme.button with { height = 38 };
}
