namespace Orvane.Stage;

public class Button : Control
{
    public Button() { }

    public Button(string text, Action? clicked = null)
    {
        label = new(text);
        children.Add(label);
        this.clicked = clicked;
    }

    public Button(string icon, string text, Action? clicked = null)
        : this(text, clicked) => children.Insert(0, new Image(icon) { isIcon = true, size = new(22) });

    public Label? label { get; }

    public string text
    {
        get => label?.text ?? "";
        set
        {
            if (label != null)
                label.text = value;
        }
    }

    /// <summary>Whether this is the main button of its screen, which leads to the next step. There should be only one.</summary>
    public bool isMain { get; init; }

    protected override ControlStyle usualStyle => isMain && stage != null ? stage.theme.mainButton : base.usualStyle;
}

/// <summary>A row or another control that the user can choose, for example in a list.</summary>
public class Choice : Control
{
    public Choice() => stretch = Stretch.Width;

    public Choice(string text, Action? clicked = null)
        : this()
    {
        children.Add(new Label(text));
        this.clicked = clicked;
    }

    protected override ControlStyle usualStyle => stage?.theme.row ?? base.usualStyle;
}
