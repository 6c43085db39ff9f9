namespace Orvane.App;

/// <summary>An entry of the main menu: an icon and a name, and small marks if there is something new.</summary>
sealed class MainMenuButton : Button
{
    static readonly ControlStyle entry = new()
    {
        hover = new Flat(Palette.hoverRow),
        pressed = new Flat(Palette.pressed),
        chosen = new Framed(Palette.paper, Palette.edge, 1.5f),
        text = Palette.paper,
        chosenText = Palette.ink,
        disabledText = Palette.disabledText,
        font = Cuts.row.sized(20),
        height = 44,
        padding = (20, 0),
        gap = 14,
        pack = 0,
        pressShift = default,
    };

    readonly Image arrow = new(Icons.path("right")) { isIcon = true, size = new(18) };

    public MainMenuButton(string icon, string text, Action clicked)
        : base(Icons.path(icon), text, clicked)
    {
        look = entry;
        stretch = Stretch.Width;
        // In a narrow window, the name becomes smaller, so that the marks beside it have enough room.
        label!.stretch = Stretch.Width;
        label.overflow = Overflow.Shrink;
        children.Add([marks, arrow]);
        isOpen = false;
    }

    /// <summary>Small marks at the right end of the entry, which show that there is something new on its page.</summary>
    public Row marks { get; } = new() { gap = 6, margin = new(0, 0, -10, 0) };

    /// <summary>Whether the page to which this entry leads is open.</summary>
    public bool isOpen
    {
        set
        {
            chosen = value;
            arrow.visible = value;
            // The marks are hidden while the page is open, because it shows what is new.
            marks.visible = !value;
        }
    }

    public static Node mark(string text, bool isStrong) =>
        new Node
        {
            padding = (8, 2),
            surface = isStrong ? new Flat(Palette.signal) : new Framed(Palette.panel, Palette.paper, 1.5f),
            children =
            {
                new Label(text) { font = Cuts.mark, color = isStrong ? Palette.ink : Palette.paper },
            },
        };
}
