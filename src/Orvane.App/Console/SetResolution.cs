using System.Globalization;

namespace Orvane.App;

/// <summary>Two fields for the width and height of the window. Developers can type sizes in them that are not in the options.</summary>
sealed class SetResolution : Row
{
    readonly IDisplay? display;
    readonly TextField widthField = field(),
        heightField = field();

    public SetResolution(IDisplay? display)
    {
        this.display = display;
        gap = 4;
        children.Add([widthField, heightField]);
        widthField.confirmed = heightField.confirmed = _ => onValidate();
    }

    static TextField field() =>
        new()
        {
            allows = char.IsAsciiDigit,
            longest = 4,
            font = Cuts.caption,
        };

    protected override void appeared() => updateDisplay();

    void updateDisplay()
    {
        var (width, height) = display?.size ?? ((int)stage!.size.X, (int)stage.size.Y);
        widthField.text = width.ToString(CultureInfo.InvariantCulture);
        heightField.text = height.ToString(CultureInfo.InvariantCulture);
    }

    void onValidate()
    {
        if (ParserUtil.toInt(widthField.text, 0) is > 0 and var width && ParserUtil.toInt(heightField.text, 0) is > 0 and var height)
            display?.resize(width, height, false);
        updateDisplay();
    }
}
