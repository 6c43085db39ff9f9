namespace Orvane.App;

/// The first button of a list's row: it stands out while the row lies under the pointer or has the keys.
sealed class RowButton(Control row, string text) : Button(text)
{
    protected override ControlStyle usualStyle =>
        row.isUnderPointer || row.showsFocus || showsFocus
            ? GameTheme.mainButton with
            {
                height = 38,
            }
            : GameTheme.button with
            {
                height = 38,
            };
}
