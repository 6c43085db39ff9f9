namespace Orvane.App;

/// <summary>The colours of the game. Some have a fixed meaning: red, blue and ochre belong to the sides, light green is for what is chosen
/// or possible, and orange for losses and refusals.</summary>
static class Palette
{
    public static readonly Color well = hex(0x102521),
        panel = hex(0x18332E),
        raised = hex(0x2D564D),
        chosenRow = hex(0x2F5D53);
    public static readonly Color keyline = hex(0x55796F),
        ink = hex(0x14211E),
        paper = hex(0xF3EEDF),
        edge = hex(0x0A1715);
    public static readonly Color secondary = hex(0xB8CBC3),
        disabledText = hex(0x93A79F),
        disabled = hex(0x1F3A35),
        onPaper = hex(0x4A5750),
        onceOnly = hex(0x8F1414);
    public static readonly Color signal = hex(0x86E3B8),
        alarm = hex(0xFFA27A),
        warning = hex(0xF0CF7A);
    public static readonly Color hover = hex(0x3D7065),
        pressed = hex(0x1B3A34),
        hoverRow = hex(0x234640),
        rowLine = hex(0x3B5B53),
        knob = hex(0x6E928A);

    public static readonly Color plain = hex(0xD8DCC3),
        farmland = hex(0xE0DDBB),
        forest = hex(0xC3D0AE),
        hills = hex(0xD6D0B6),
        mountains = hex(0xCFCDC3);
    public static readonly Color sea = hex(0xA9C8D0),
        deepSea = hex(0x9ABDC7),
        river = hex(0xA9D0DC),
        riverEdge = hex(0x4C8296);
    public static readonly Color road = hex(0xF4EAD0),
        roadEdge = hex(0x7C6A4A),
        railway = hex(0x26322F),
        regionLine = hex(0x33443E),
        table = hex(0x3A5A52);

    public static Color hex(int rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    public static Color faded(this Color color, float alpha) => new(color.R, color.G, color.B, (byte)(color.A * alpha));

    /// <summary>Returns the colour for a value that has changed by `delta`.</summary>
    public static Color variationColor(int delta) =>
        delta > 0 ? signal
        : delta < 0 ? alarm
        : Color.White;
}
