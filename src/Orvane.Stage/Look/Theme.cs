namespace Orvane.Stage;

/// <summary>The look of all controls and texts. The standard theme is plain, and an application can set its own.</summary>
public sealed class Theme
{
    static readonly Color dark = new(32, 40, 44),
        raised = new(70, 84, 90),
        light = new(235, 238, 240),
        mark = new(120, 200, 255);

    public Color text { get; init; } = light;
    public Color signal { get; init; } = mark;

    public Font body { get; init; } = new(16);
    public Font small { get; init; } = new(14);

    /// <summary>The colours that texts can use by name, as in &lt;color=red&gt;.</summary>
    public IReadOnlyDictionary<string, Color> colors { get; init; } = ColorNames.usual();

    /// <summary>The colours that texts can use by name if they are written with dark letters on a light background.</summary>
    public IReadOnlyDictionary<string, Color> colorsOnLight { get; init; } = ColorNames.usual();

    /// <summary>Returns the file of the icon with this name. Texts can contain icons by their names.</summary>
    public Func<string, string>? signs { get; init; }

    public ControlStyle button { get; init; } =
        new()
        {
            normal = new Flat(raised),
            hover = new Flat(new(90, 108, 116)),
            pressed = new Flat(dark),
            disabled = new Flat(new(50, 58, 62)),
            chosen = new Flat(mark),
            text = light,
            disabledText = new(140, 150, 155),
            chosenText = dark,
        };

    /// <summary>The style of the main button of a screen, which leads to the next step.</summary>
    public ControlStyle mainButton { get; init; } =
        new()
        {
            normal = new Flat(light),
            hover = new Flat(Color.White),
            pressed = new Flat(new(200, 204, 206)),
            disabled = new Flat(new(50, 58, 62)),
            text = dark,
            disabledText = new(140, 150, 155),
        };

    public ControlStyle tab { get; init; } =
        new()
        {
            normal = new Flat(dark),
            hover = new Flat(raised),
            chosen = new Flat(light),
            text = light,
            chosenText = dark,
            height = 38,
            gap = 6,
        };

    /// <summary>The style of rows in lists and open drop-downs.</summary>
    public ControlStyle row { get; init; } =
        new()
        {
            normal = new Flat(dark),
            hover = new Flat(raised),
            chosen = new Framed(raised, mark, 2),
            text = light,
            height = 40,
            pack = 0,
        };

    public ControlStyle dropDown { get; init; } =
        new()
        {
            normal = new Flat(raised),
            hover = new Flat(new(90, 108, 116)),
            disabled = new Flat(new(50, 58, 62)),
            text = light,
            disabledText = new(140, 150, 155),
            pack = 0,
        };

    /// <summary>The background of an open drop-down.</summary>
    public ISurface list { get; init; } = new Framed(dark, raised);
    public float listPadding { get; init; } = 4;

    public ControlStyle toggle { get; init; } =
        new()
        {
            padding = default,
            pack = 1,
            height = 36,
            pressShift = default,
            disabledText = new(140, 150, 155),
        };

    /// <summary>The size of the switch in a toggle.</summary>
    public Vector2 switchSize { get; init; } = new(52, 26);
    public ISurface switchOn { get; init; } =
        new Drawn(
            (painter, area) =>
            {
                painter.fill(area, mark);
                painter.fill(new(area.center.X, area.y + 2, area.width / 2 - 2, area.height - 4), dark);
            }
        );
    public ISurface switchOff { get; init; } =
        new Drawn(
            (painter, area) =>
            {
                painter.fill(area, dark);
                painter.fill(new(area.x + 2, area.y + 2, area.width / 2 - 2, area.height - 4), raised);
            }
        );

    public float sliderHeight { get; init; } = 32;
    public ISurface sliderTrack { get; init; } = new Flat(dark);
    public ISurface sliderFill { get; init; } = new Flat(mark);
    public float sliderThick { get; init; } = 8;
    public ISurface sliderKnob { get; init; } = new Flat(light, 3);
    public Vector2 sliderKnobSize { get; init; } = new(16, 26);

    public float progressHeight { get; init; } = 16;
    public ISurface progressTrack { get; init; } = new Flat(dark);
    public ISurface progressFill { get; init; } = new Flat(mark);

    public ISurface field { get; init; } = new Framed(light, raised, 2);
    public ISurface fieldFocused { get; init; } = new Framed(light, mark, 2);
    public ISurface fieldDisabled { get; init; } = new Flat(new(50, 58, 62));
    public Color fieldText { get; init; } = dark;
    public Color fieldHint { get; init; } = new(110, 120, 125);
    public Color fieldSelection { get; init; } = new(150, 210, 255);
    public Font fieldFont { get; init; } = new(17);
    public Edges fieldPadding { get; init; } = (12, 0);
    public float fieldHeight { get; init; } = 42;

    public float scrollBarWidth { get; init; } = 8;
    public float scrollBarGap { get; init; } = 6;
    public ISurface scrollTrack { get; init; } = new Flat(dark);
    public ISurface scrollKnob { get; init; } = new Flat(raised);
    public float scrollStep { get; init; } = 60;

    public ISurface tip { get; init; } = new Framed(dark, light);
    public Color tipText { get; init; } = light;
    public Edges tipPadding { get; init; } = (10, 8);
    public float tipWidth { get; init; } = 420;
    public float tipDelay { get; init; } = .5f;

    /// <summary>The mark around the focused control.</summary>
    public ISurface focus { get; init; } = new Ring(mark, 2, 4, 2);

    /// <summary>The background behind a screen that blocks everything else. It darkens the screens behind it.</summary>
    public ISurface shade { get; init; } = new Flat(new(0, 0, 0, 150));

    /// <summary>How long a control takes to fade from one look to another, in seconds.</summary>
    public float hoverTime { get; init; } = .08f;
}
