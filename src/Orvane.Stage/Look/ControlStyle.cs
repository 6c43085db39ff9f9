namespace Orvane.Stage;

/// <summary>The look of a control in its different states, for example while the pointer is on it. If a state has no look of its own, the
/// normal one is used.</summary>
public sealed record ControlStyle
{
    public ISurface? normal { get; init; }
    public ISurface? hover { get; init; }
    public ISurface? pressed { get; init; }
    public ISurface? disabled { get; init; }
    public ISurface? chosen { get; init; }

    /// <summary>The mark around the control while it has the focus. If null, the theme decides.</summary>
    public ISurface? focus { get; init; }

    public Color? text { get; init; }
    public Color? disabledText { get; init; }
    public Color? chosenText { get; init; }
    public Font? font { get; init; }

    public float height { get; init; } = 44;
    public float minWidth { get; init; }
    public float gap { get; init; } = 8;
    public Edges padding { get; init; } = (16, 0);

    /// <summary>Where the content is placed if there is room left: 0 at the start, 0.5 in the middle, 1 at the end.</summary>
    public float pack { get; init; } = .5f;

    /// <summary>How far the content of the control moves while it is pressed, in stage units.</summary>
    public Vector2 pressShift { get; init; } = new(0, 1);
}
