using System.Globalization;

namespace Orvane.Stage;

/// <summary>Reads the tags of a text: b, i, size=20 or size=150%, color=name or color=#RRGGBBAA, picture=path, icon=path or icon=name (in
/// the text's colour), br. Everything else stays as it is written, so a single &lt; in a translation does no harm.</summary>
public static class Markup
{
    const int longest = 300,
        deepest = 20;

    /// <param name="signs">Returns the file of the icon with this name.</param>
    public static List<TextPiece> read(
        string text,
        Font plain,
        IReadOnlyDictionary<string, Color> colors,
        IPictures? pictures = null,
        Func<string, string>? signs = null
    )
    {
        List<TextPiece> pieces = [];
        List<(string tag, string value)> open = [];
        var font = plain;
        Color? color = null;
        int from = 0,
            at = 0;

        void flush(int end)
        {
            if (end > from)
                pieces.Add(new(text[from..end], font, color));
        }

        while ((at = text.IndexOf('<', at)) >= 0)
        {
            int close = text.IndexOf('>', at);
            if (close < 0)
                break;
            // If no `>` follows soon, this `<` is only a character, because no tag is that long. Without this limit, a text with thousands
            // of `<` would take very long.
            if (close - at > longest)
            {
                at++;
                continue;
            }
            var inside = text.AsSpan(at + 1, close - at - 1);
            int equals = inside.IndexOf('=');
            string tag = (equals < 0 ? inside : inside[..equals]).Trim().ToString().ToLowerInvariant();
            string value = equals < 0 ? "" : inside[(equals + 1)..].Trim().Trim('"').ToString();
            if (tag.StartsWith('/') ? !isStyle(tag[1..]) : !known(tag, value))
            {
                at++;
                continue;
            }
            flush(at);
            at = from = close + 1;
            switch (tag)
            {
                case "br":
                    pieces.Add(new("\n", font));
                    continue;
                case "picture" or "icon":
                    if (pictures?.get(signs == null || Path.HasExtension(value) ? value : signs(value)) is { } picture)
                        pieces.Add(new("", font, color, picture, tag == "icon"));
                    continue;
            }
            // Tags need not be closed in the order in which they were opened. The style consists of all tags that are open at this point.
            if (!tag.StartsWith('/'))
            {
                if (open.Count < deepest)
                    open.Add((tag, value));
            }
            else if (open.FindLastIndex(one => one.tag == tag[1..]) is >= 0 and var last)
                open.RemoveAt(last);
            (font, color) = style();
        }
        flush(text.Length);
        return pieces;

        bool known(string tag, string value) =>
            tag switch
            {
                "b" or "i" or "br" => value == "",
                "size" => size(value, font.size) != null,
                "color" => colorOf(value, colors) != null,
                // Pictures are allowed only if they are in the game's own folder, because the text may come from a downloaded file.
                "picture" or "icon" => value != "" && !Path.IsPathRooted(value) && !value.Contains(':') && !value.Contains(".."),
                _ => false,
            };

        (Font, Color?) style()
        {
            var (font, color) = (plain, (Color?)null);
            foreach (var (tag, value) in open)
                switch (tag)
                {
                    case "b":
                        font = font.bold;
                        break;
                    case "i":
                        font = font.slanted;
                        break;
                    case "size":
                        font = font.sized(size(value, font.size) ?? font.size);
                        break;
                    case "color":
                        color = colorOf(value, colors);
                        break;
                }
            return (font, color);
        }
    }

    /// <summary>Reads #RRGGBB, #RRGGBBAA or the name of a colour. Null if it is neither.</summary>
    public static Color? colorOf(string value, IReadOnlyDictionary<string, Color> colors)
    {
        if (!value.StartsWith('#'))
            return colors.TryGetValue(value, out var named) ? named : null;
        if (
            value.Length is not (7 or 9)
            || !uint.TryParse(value.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint code)
        )
            return null;
        if (value.Length == 7)
            code = code << 8 | 255;
        return new Color((byte)(code >> 24), (byte)(code >> 16), (byte)(code >> 8), (byte)code);
    }

    static bool isStyle(string tag) => tag is "b" or "i" or "size" or "color";

    static float? size(string value, float now)
    {
        bool part = value.EndsWith('%');
        if (!float.TryParse(part ? value[..^1] : value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number))
            return null;
        number = part ? now * number / 100 : number;
        return number is > 0 and < 400 ? number : null;
    }
}
