namespace Orvane.Stage;

/// A control in all its states. States without a look of their own keep the normal one.
public sealed record ControlStyle
{
    public ISurface? normal { get; init; }
    public ISurface? hover { get; init; }
    public ISurface? pressed { get; init; }
    public ISurface? disabled { get; init; }
    public ISurface? chosen { get; init; }

    /// Null: the theme's.
    public ISurface? focus { get; init; }

    public Color? text { get; init; }
    public Color? disabledText { get; init; }
    public Color? chosenText { get; init; }
    public Font? font { get; init; }

    public float height { get; init; } = 44;
    public float minWidth { get; init; }
    public float gap { get; init; } = 8;
    public Edges padding { get; init; } = (16, 0);

    /// Where the content lies: 0 at the start, 0.5 in the middle.
    public float pack { get; init; } = .5f;

    /// How far the content moves when the control is pressed.
    public Vector2 pressShift { get; init; } = new(0, 1);
}
