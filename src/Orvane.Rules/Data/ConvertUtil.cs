using System.Globalization;

namespace Orvane.Rules;

public static class ConvertUtil
{
    /// <summary>Reads RRGGBB or RRGGBBAA, also with "#" or "0x". An empty text is black. Any other text that is no
    /// colour throws a FormatException.</summary>
    public static Colour HexToColor(string text)
    {
        if (text == "")
            return Colour.black;
        string hex = text.Replace("0x", "").Replace("#", "");
        if (hex.Length < 6)
            throw new FormatException($"\"{text}\" is no colour.");
        return colorFrom255(part(0), part(2), part(4), hex.Length >= 8 ? part(6) : 255);

        int part(int at) => byte.Parse(hex.AsSpan(at, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
    }

    public static Colour colorFrom255(float r, float g, float b, float a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);
}
