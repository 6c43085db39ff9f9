namespace Orvane.Stage;

/// <summary>Base class of everything that can be clicked or chosen, such as buttons and rows of lists. Its content is placed in a row. Its
/// look changes with its state.</summary>
public class Control : Row
{
    ControlStyle? applied;
    ISurface? shown,
        before;
    double changedAt = double.NegativeInfinity,
        paintedAt = double.NegativeInfinity;

    /// <summary>The style of the control. If null, the theme decides.</summary>
    public ControlStyle? look
    {
        get;
        set
        {
            field = value;
            restyle();
        }
    }

    public ControlStyle style => look ?? usualStyle;

    protected virtual ControlStyle usualStyle => (stage?.theme ?? plain).button;
    static readonly Theme plain = new();

    /// <summary>Whether the control is chosen or switched on. Its look shows this.</summary>
    public bool chosen { get; set; }

    /// <summary>The group from which the user chooses one or several controls. A click on this control then chooses it. Null if it belongs
    /// to no group.</summary>
    public ChoiceGroup? group
    {
        get;
        set
        {
            field?.leave(this);
            field = value;
            value?.join(this);
        }
    }

    /// <summary>Whether a second click undoes the first one, for example because it folds up again what the first has opened. The second
    /// click of a double click is then ignored.</summary>
    public bool undoesItself { get; set; }

    /// <summary>The key that does the same as a click on this control, even if another control on the screen has the focus.</summary>
    public Keys? shortcut { get; set; }

    public override bool canFocus => true;

    protected bool isPressed => isHeld && isUnderPointer;

    protected override Color? ownInk =>
        color
        ?? (
            !isEnabled ? style.disabledText ?? style.text
            : chosen ? style.chosenText ?? style.text
            : style.text
        );

    protected internal override bool takes(PointerButton button) => button == PointerButton.Left || base.takes(button);

    protected override bool stopsPointer => true;
    protected internal override ISurface? focusMark => style.focus ?? stage?.theme.focus;
    protected override float bleed => MathF.Max(base.bleed, focusMark?.bleed ?? 0);
    protected override bool isSingleShape => false;

    protected internal override Matrix3x2 inner => isPressed ? Matrix3x2.CreateTranslation(style.pressShift) : Matrix3x2.Identity;

    protected override void appeared() => restyle();

    protected internal override void onClick()
    {
        stage?.controlClicked?.Invoke(this);
        group?.choose(this);
        base.onClick();
    }

    protected internal override bool onKey(KeyPress press)
    {
        if (base.onKey(press))
            return true;
        if (press.key is not (Keys.Enter or Keys.Space) || !press.isPlain)
            return false;
        if (!press.repeated)
            click();
        return true;
    }

    protected override void paint(IPainter painter)
    {
        base.paint(painter);
        var now = surfaceNow;
        var (seconds, time) = (stage!.seconds, MathF.Max(.001f, stage.theme.hoverTime));
        if (now != shown)
        {
            // Fades from the old look to the new one, but only if the control was already visible in the previous moment.
            before = seconds - paintedAt < time ? shown : null;
            shown = now;
            changedAt = seconds;
        }
        paintedAt = seconds;
        float part = (float)(seconds - changedAt) / time;
        if (part >= 1 || before == null)
        {
            now?.paint(painter, area);
            return;
        }
        float alpha = painter.alpha;
        before.paint(painter, area);
        painter.alpha = alpha * part;
        now?.paint(painter, area);
        painter.alpha = alpha;
    }

    ISurface? surfaceNow =>
        (
            !isEnabled ? style.disabled
            : isPressed ? style.pressed
            : chosen ? style.chosen
            : isUnderPointer ? style.hover
            : null
        ) ?? style.normal;

    // Applies the style. Heights, widths and the like that were set for this control itself are not changed.
    void restyle()
    {
        var (last, next) = (applied, style);
        if (minHeight == (last?.height ?? 0))
            minHeight = next.height;
        if (minWidth == (last?.minWidth ?? 0))
            minWidth = next.minWidth;
        if (padding == (last?.padding ?? default))
            padding = next.padding;
        if (gap == (last?.gap ?? 0))
            gap = next.gap;
        if (pack == (last?.pack ?? 0))
            pack = next.pack;
        applied = next;
    }
}
