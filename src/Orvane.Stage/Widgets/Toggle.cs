namespace Orvane.Stage;

/// <summary>A switch with a text. If it belongs to a group, switching it on switches off the others.</summary>
public class Toggle : Control
{
    public Toggle(string text = "", bool isOn = false, Action<bool>? changed = null)
    {
        this.isOn = isOn;
        this.changed = changed;
        undoesItself = true;
        if (text != "")
            children.Add(new Label(text) { stretch = Stretch.Width });
        children.Add(new Switch(this));
    }

    public bool isOn
    {
        get => chosen;
        set => chosen = value;
    }

    /// <summary>Called when the user has switched the toggle on or off.</summary>
    public Action<bool>? changed { get; set; }

    protected override ControlStyle usualStyle => stage?.theme.toggle ?? base.usualStyle;

    protected internal override void onClick()
    {
        bool was = isOn;
        if (group == null)
            isOn = !isOn;
        base.onClick();
        if (isOn != was)
            changed?.Invoke(isOn);
    }

    sealed class Switch(Toggle toggle) : Node
    {
        protected override bool isSingleShape => false;

        protected override Vector2 measureContent(Vector2 room) => stage?.theme.switchSize ?? Vector2.Zero;

        protected override void paint(IPainter painter)
        {
            float alpha = painter.alpha;
            if (!toggle.isEnabled)
                painter.alpha = alpha / 2;
            (toggle.isOn ? stage!.theme.switchOn : stage!.theme.switchOff).paint(painter, area);
            painter.alpha = alpha;
        }
    }
}
