namespace Orvane.App;

/// <summary>A control with a value between two arrows. The arrows change the value to the previous or the next one.</summary>
sealed class Stepper : Row
{
    static readonly ControlStyle arrow = GameTheme.button with { height = 36, padding = default };

    readonly Row shown = new()
    {
        stretch = Stretch.Width,
        height = 36,
        gap = 10,
        pack = .5f,
        surface = new Framed(Palette.well, Palette.edge),
    };

    public Stepper(Action<bool> step, float width = 250)
    {
        this.width = width;
        children.Add([button("left", () => step(true)), shown, button("right", () => step(false))]);
    }

    static Button button(string icon, Action clicked) =>
        new()
        {
            width = 36,
            look = arrow,
            children = { Icons.image(icon, 16) },
            clicked = clicked,
        };

    public void show(string text, Node? picture = null)
    {
        shown.children.clear();
        if (picture != null)
            shown.children.Add(picture);
        shown.children.Add(new Label(text) { font = Cuts.button.sized(15) });
    }
}
