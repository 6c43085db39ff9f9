namespace Orvane.App;

/// <summary>The appearance of all controls of the game, such as buttons, rows and text fields.</summary>
static class GameTheme
{
    public const float guiCommonFadeTime = .2f,
        guiMainMenuMenuFadeInTime = .4f,
        guiMainMenuMenuFadeOutTime = .2f;

    public static readonly ISurface panel = new PanelSurface();

    static readonly ISurface disabled = new Framed(Palette.disabled, Palette.hex(0x35544D), 1.5f, 3);

    public static readonly ControlStyle button = new()
    {
        normal = new ButtonSurface(Palette.raised, Palette.hex(0x55857A), Palette.hex(0x1C3B35)),
        hover = new ButtonSurface(Palette.hover, Palette.signal, Palette.hex(0x26504A)),
        pressed = new ButtonSurface(Palette.pressed, Palette.hex(0x0F2421), default, 0),
        chosen = new ButtonSurface(Palette.chosenRow, Palette.signal, Palette.signal),
        disabled = disabled,
        text = Palette.paper,
        disabledText = Palette.disabledText,
        font = Cuts.button,
        padding = (18, 0),
    };

    public static readonly ControlStyle mainButton = button with
    {
        normal = new ButtonSurface(Palette.paper, Color.White, Palette.hex(0xC2B694)),
        hover = new ButtonSurface(Color.White, Color.White, Palette.signal),
        pressed = new ButtonSurface(Palette.hex(0xD5CAAB), Palette.hex(0xA99E7E), default, 0),
        chosen = null,
        text = Palette.ink,
    };

    /// <summary>The style of the button that leads to the next step or phase. It is higher than all other buttons.</summary>
    public static readonly ControlStyle nextButton = mainButton with { height = 60, font = Cuts.heading, padding = (28, 0) };

    public static readonly ControlStyle iconOnly = button with { height = 36, padding = default };

    /// <summary>Returns a square button that contains only an icon. Its tip must therefore say what the button does.</summary>
    public static Button iconButton(string icon, float side, string? tip = null) =>
        new()
        {
            look = iconOnly,
            size = new(side),
            tip = tip,
            children = { Icons.image(icon, side / 2) },
        };

    public static readonly ControlStyle tab = new()
    {
        normal = new Framed(Palette.hoverRow, Palette.edge),
        hover = new Framed(Palette.hover, Palette.edge),
        chosen = new Framed(Palette.paper, Palette.edge),
        text = Palette.paper,
        chosenText = Palette.ink,
        disabledText = Palette.disabledText,
        font = Cuts.button,
        height = 38,
        padding = (20, 0),
        pressShift = default,
    };

    public static readonly ControlStyle row = new()
    {
        normal = new RowSurface(Palette.well, Palette.rowLine, 1, Palette.rowLine),
        hover = new RowSurface(Palette.hoverRow, Palette.rowLine, 1, Palette.rowLine),
        chosen = new RowSurface(Palette.chosenRow, Palette.signal, 2, Palette.signal),
        text = Palette.paper,
        disabledText = Palette.disabledText,
        font = Cuts.row,
        height = 48,
        padding = (22, 0),
        pack = 0,
        pressShift = default,
    };

    /// <summary>The style of rows in lists of units and regions, on the screens of the phases.</summary>
    public static readonly ControlStyle item = row with
    {
        normal = new Framed(Palette.well, Palette.rowLine),
        hover = new Framed(Palette.hoverRow, Palette.keyline),
        chosen = new Framed(Palette.chosenRow, Palette.signal, 2),
        height = 56,
        padding = (14, 0),
        gap = 18,
    };

    public static readonly Theme theme = new()
    {
        text = Palette.paper,
        signal = Palette.signal,
        body = Cuts.body,
        small = Cuts.note,
        colors = colors(),
        colorsOnLight = colorsOnPaper(),
        signs = name => Icons.path(name),
        button = button,
        mainButton = mainButton,
        tab = tab,
        row = row,
        dropDown = button with { pack = 0, pressShift = default },
        list = new Framed(Palette.panel, Palette.edge, 1.5f, 3),

        toggle = new()
        {
            padding = default,
            pack = 1,
            height = 39,
            pressShift = default,
            font = Cuts.caption.sized(15),
            disabledText = Palette.disabledText,
        },
        switchSize = new(54, 28),
        switchOn = new Drawn(paintOn),
        switchOff = new Drawn(paintOff),
        sliderTrack = new Framed(Palette.well, Palette.edge),
        sliderFill = new Framed(Palette.signal, Palette.edge),
        sliderThick = 10,
        sliderKnob = new Drawn(paintKnob),
        sliderKnobSize = new(20, 28),
        progressHeight = 16,
        progressTrack = new Framed(Palette.well, Palette.edge),
        progressFill = new Framed(Palette.signal, Palette.edge),

        field = new Framed(Palette.paper, Palette.edge, 2),
        fieldFocused = new Framed(Palette.paper, Palette.signal, 2),
        fieldDisabled = new Framed(Palette.disabled, Palette.rowLine),
        fieldText = Palette.ink,
        fieldHint = Palette.onPaper,
        fieldSelection = Palette.signal,
        fieldFont = new(18.5f, FontWeight.Medium, FontWidth.SemiCondensed),
        fieldHeight = 44,
        fieldPadding = (14, 2),

        scrollBarWidth = 8,
        scrollBarGap = 6,
        scrollTrack = new Flat(Palette.well),
        scrollKnob = new Flat(Palette.knob),
        scrollStep = 56,
        tip = new Framed(Palette.ink, Palette.paper, 1.5f, 3),
        tipText = Palette.paper,
        tipPadding = (10, 8),
        focus = new Ring(Palette.signal, 2, 5, 2),
        shade = new Flat(Palette.edge.faded(.6f)),
        tipDelay = .25f,
        hoverTime = .08f,
    };

    // The shades in which coloured words are written on the dark green panels, so that they are readable. The keys are the names of colours
    // that the texts use.
    static Dictionary<string, Color> colors()
    {
        var colors = ColorNames.usual();
        colors["green"] = colors["lime"] = Palette.signal;
        colors["red"] = colors["orange"] = colors["maroon"] = Palette.alarm;
        colors["blue"] = colors["navy"] = colors["darkblue"] = Palette.hex(0x8DB9E8);
        colors["grey"] = colors["silver"] = Palette.secondary;
        colors["teal"] = colors["cyan"] = Palette.hex(0x7FD0D0);
        colors["white"] = colors["black"] = Palette.paper;
        colors["yellow"] = Palette.hex(0xF0CF7A);
        // Olive is the colour in which the rules write the title above a question to the player.
        colors["olive"] = Palette.secondary;
        colors["brown"] = Palette.hex(0xD9B48A);
        colors["purple"] = colors["magenta"] = Palette.hex(0xD9AEE3);
        return colors;
    }

    // The shades in which coloured words are written on light paper, so that they are readable. The keys are the names of colours that the
    // texts use.
    static Dictionary<string, Color> colorsOnPaper()
    {
        var colors = ColorNames.usual();
        colors["green"] = colors["lime"] = Palette.hex(0x1C6147);
        colors["red"] = colors["maroon"] = Palette.onceOnly;
        colors["blue"] = colors["cyan"] = colors["lightblue"] = Palette.hex(0x1E5292);
        colors["grey"] = colors["silver"] = Palette.onPaper;
        colors["white"] = colors["black"] = Palette.ink;
        colors["yellow"] = colors["orange"] = colors["olive"] = Palette.hex(0x7A4E08);
        colors["teal"] = Palette.hex(0x0F5E66);
        colors["magenta"] = colors["purple"];
        return colors;
    }

    static void paintOn(IPainter painter, Rect area)
    {
        painter.fill(area, Palette.edge);
        painter.fill(area.grow(-2), Palette.signal);
        painter.fill(new(area.center.X + 1, area.y + 3, area.width / 2 - 4, area.height - 6), Palette.ink);
        var tick = new Vector2(area.x + area.width / 4 + 1, area.center.Y);
        painter.stroke([tick + new Vector2(-7, .5f), tick + new Vector2(-2, 5), tick + new Vector2(7, -5)], 3.5f, Palette.ink);
    }

    static void paintOff(IPainter painter, Rect area)
    {
        painter.fill(area, Palette.knob);
        painter.fill(area.grow(-2), Palette.well);
        painter.fill(new(area.x + 3, area.y + 3, area.width / 2 - 4, area.height - 6), Palette.secondary);
        var cross = new Vector2(area.right - area.width / 4 - 1, area.center.Y);
        painter.line(cross - new Vector2(5), cross + new Vector2(5), 3, Palette.secondary);
        painter.line(cross + new Vector2(-5, 5), cross + new Vector2(5, -5), 3, Palette.secondary);
    }

    /// <summary>Paints a panel at the lower end of a picture, as the background of a text.</summary>
    public static void paintFoot(IPainter painter, Rect area)
    {
        painter.fill(area, Palette.edge);
        painter.fill(area with { y = area.y + 3, height = area.height - 3 }, Palette.panel);
        painter.fill(new(area.x, area.y + 6, area.width, 1), Palette.keyline);
    }

    static void paintKnob(IPainter painter, Rect area)
    {
        painter.roundFill(area, 3, Palette.edge);
        painter.roundFill(area.grow(-2), 2, Palette.paper);
        painter.fill(new(area.center.X - 1, area.center.Y - 7, 2, 14), Palette.ink);
    }
}
