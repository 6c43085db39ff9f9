namespace Orvane.Stage;

public class Slider : Node
{
    public Slider(float value = 0, Action<float>? changed = null)
    {
        this.value = value;
        this.changed = changed;
        stretch = Stretch.Width;
    }

    public float least { get; init; }
    public float most { get; init; } = 1;

    /// <summary>The difference between two neighbouring values of the slider. If it is 0, all values are possible.</summary>
    public float step { get; init; }

    public float value { get; set; }

    /// <summary>Called when the user has moved the slider.</summary>
    public Action<float>? changed { get; set; }

    public override bool canFocus => true;
    protected override bool stopsPointer => true;
    protected override bool isSingleShape => false;
    protected internal override ISurface? focusMark => stage?.theme.focus;

    protected internal override bool takes(PointerButton button) => button == PointerButton.Left;

    float part => most > least ? Math.Clamp((value - least) / (most - least), 0, 1) : 0;
    float knob => stage?.theme.sliderKnobSize.X ?? 0;

    protected override Vector2 measureContent(Vector2 room) => new(120, stage?.theme.sliderHeight ?? 0);

    protected internal override void onPress(Press press)
    {
        base.onPress(press);
        follow(press.at);
    }

    protected internal override void onPointerMoved(Vector2 at)
    {
        base.onPointerMoved(at);
        if (isHeld)
            follow(at);
    }

    protected internal override bool onKey(KeyPress press)
    {
        if (base.onKey(press))
            return true;
        float way = press.key switch
        {
            Keys.Left => -1,
            Keys.Right => 1,
            _ => 0,
        };
        if (way == 0 || !press.isPlain)
            return false;
        change(value + way * (step > 0 ? step : (most - least) / 20));
        return true;
    }

    void follow(Vector2 at) => change(least + (at.X - knob / 2) / MathF.Max(1, size.X - knob) * (most - least));

    void change(float next)
    {
        if (step > 0)
            next = least + MathF.Round((next - least) / step, MidpointRounding.AwayFromZero) * step;
        next = Math.Clamp(next, least, most);
        if (next == value)
            return;
        value = next;
        changed?.Invoke(next);
    }

    protected override void paint(IPainter painter)
    {
        base.paint(painter);
        var theme = stage!.theme;
        float alpha = painter.alpha,
            x = part * (size.X - knob);
        if (!isEnabled)
            painter.alpha = alpha / 2;
        var track = new Rect(0, (size.Y - theme.sliderThick) / 2, size.X, theme.sliderThick);
        theme.sliderTrack.paint(painter, track);
        if (part > 0)
            theme.sliderFill.paint(painter, track with { width = x + knob / 2 });
        theme.sliderKnob.paint(painter, new(x, (size.Y - theme.sliderKnobSize.Y) / 2, knob, theme.sliderKnobSize.Y));
        painter.alpha = alpha;
    }
}
