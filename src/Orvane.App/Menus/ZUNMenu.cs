namespace Orvane.App;

/// <summary>Base class of the pages of a menu. A page is created when it is opened, and reads what it shows at that moment. If the player
/// goes back to an earlier page, it is still the same object.</summary>
abstract class ZUNMenu : Column
{
    public const float wide = 1028;

    protected ZUNMenu(GlobalManager program, string title = "", float width = wide, float height = 814)
    {
        this.program = program;
        name = GetType().Name;
        size = new(width, height);
        padding = new(28, 21, 28, 28);
        gap = 16;
        surface = GameTheme.panel;
        if (title != "")
            children.Add(new Label(title) { font = Cuts.title });
    }

    protected GlobalManager program { get; }

    /// <summary>The menu to which this page belongs. It is set when the page is opened.</summary>
    public MenuPages pages { get; set; } = null!;

    /// <summary>Called when the player confirms the changes on the page.</summary>
    public virtual void onValidate() { }

    /// <summary>Called when the player leaves the page without confirming. Undoes the changes on it.</summary>
    public virtual void onCancel() { }

    /// <summary>Called when the page is opened, and again when the player comes back to it from another page.</summary>
    public virtual void show() { }

    protected Button backButton(string text = "Menu_Back") =>
        new(L.str(text), () => pages.onCancel())
        {
            width = 148,
            look = GameTheme.button with { height = 52 },
            anchor = Anchor.bottomLeft,
        };

    /// <summary>Returns the main button of a page, which is at its lower right corner. The Return key does the same as a click on
    /// it.</summary>
    protected static Button nextButton(string icon, string text, Action clicked) =>
        new(Icons.path(icon), text, clicked)
        {
            isMain = true,
            shortcut = Keys.Enter,
            look = GameTheme.mainButton with { height = 56, font = Cuts.heading, padding = (28, 0) },
        };

    protected static Row footer(params Node[] parts)
    {
        var row = new Row { stretch = Stretch.Width, gap = 16 };
        row.children.Add(parts);
        return row;
    }
}
