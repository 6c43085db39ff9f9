namespace Orvane.Rules;

public static class TPU
{
    public static string toColor(string text, Colour color) => TextParserUtil.toColor(text, color);

    public static string intToDeltaString(int i) => TextParserUtil.intToDeltaString(i);
}
