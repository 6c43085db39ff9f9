namespace Orvane.Stage;

public class DropDown : Control
{
    const float longestList = 360;
    readonly Label label = new() { stretch = Stretch.Width, overflow = Overflow.Cut };

    public DropDown(IReadOnlyList<string> choices, int index = 0, Action<int>? changed = null)
    {
        this.choices = choices;
        this.index = index;
        this.changed = changed;
        children.Add(label);
        children.Add(new Arrow { size = new(12, 8) });
    }

    public IReadOnlyList<string> choices
    {
        get;
        set
        {
            field = value;
            showChoice();
        }
    }

    /// <summary>The index of the choice that is shown now. -1 if nothing has been chosen yet.</summary>
    public int index
    {
        get;
        set
        {
            field = value;
            showChoice();
        }
    }

    /// <summary>Called when the user has changed the choice.</summary>
    public Action<int>? changed { get; set; }

    protected override ControlStyle usualStyle => stage?.theme.dropDown ?? base.usualStyle;

    protected override Vector2 measureContent(Vector2 room)
    {
        var size = base.measureContent(room);
        if (stage == null)
            return size;
        // The control is as wide as its longest choice, so that nothing moves when another one is chosen.
        foreach (string choice in choices)
            size.X = MathF.Max(size.X, stage.fonts.width(choice, style.font ?? stage.theme.body) + gap + 12);
        return size with { X = MathF.Min(size.X, room.X) };
    }

    protected internal override void onClick()
    {
        base.onClick();
        open();
    }

    protected internal override bool onKey(KeyPress press)
    {
        if (!press.isPlain || press.key is not (Keys.Up or Keys.Down))
            return base.onKey(press);
        int next = Math.Clamp(index + (press.key == Keys.Up ? -1 : 1), 0, choices.Count - 1);
        choose(next);
        return true;
    }

    void open()
    {
        var rows = new Column { stretch = Stretch.Width };
        var popup = new Popup { surface = stage!.theme.list, padding = stage.theme.listPadding };
        for (int i = 0; i < choices.Count; i++)
        {
            int mine = i;
            rows.add(new Choice(choices[i], () =>
                {
                    popup.close();
                    choose(mine);
                }) { chosen = i == index });
        }
        popup.add(new ScrollView(rows) { maxHeight = longestList, stretch = Stretch.Width });
        bool byKeys = showsFocus;
        popup.openAt(this);
        if (!byKeys)
            return;
        popup.closed = () => stage?.keyboard.focusOn(this, true);
        if (index >= 0 && index < choices.Count)
            stage.keyboard.focusOn(rows.children[index], true);
    }

    void choose(int next)
    {
        if (next == index)
            return;
        index = next;
        changed?.Invoke(next);
    }

    void showChoice() => label?.text = choices != null && index >= 0 && index < choices.Count ? choices[index] : "";

    sealed class Arrow : Node
    {
        protected override void paint(IPainter painter) => painter.polygon([Vector2.Zero, new(size.X, 0), new(size.X / 2, size.Y)], ink);
    }
}
