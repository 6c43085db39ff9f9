namespace Orvane.App;

/// <summary>A number with its name, for example the income from regions. The tooltip lists the parts of the number. A click or Return opens
/// the same list below it.</summary>
sealed class IncomeFigure : Control
{
    static readonly ControlStyle line = new()
    {
        hover = new Flat(Palette.hoverRow),
        text = Palette.paper,
        padding = (10, 0),
        gap = 0,
        pressShift = default,
    };

    readonly Label title = new() { font = Cuts.caption.sized(17), overflow = Overflow.Shrink },
        figure = new() { font = Cuts.row.sized(19) },
        small =
            new()
            {
                font = Cuts.caption,
                wrap = true,
                stretch = Stretch.Width,
                visible = false,
            },
        parts =
            new()
            {
                font = Cuts.note,
                color = Palette.secondary,
                margin = new(34, 0, 0, 8),
                visible = false,
            };

    public IncomeFigure(string icon, string name, string value, Func<IEnumerable<string>>? sources = null)
    {
        look = line;
        stretch = Stretch.Width;
        margin = (-10, 0);
        title.text = name;
        figure.text = value;
        if (value.StartsWith('−'))
            figure.color = Palette.alarm;
        children.Add(
            new Column
            {
                stretch = Stretch.Width,
                children =
                {
                    new Row
                    {
                        stretch = Stretch.Width,
                        minHeight = 42,
                        gap = 12,
                        children =
                        {
                            sign(icon),
                            new Column { stretch = Stretch.Width, children = { title, small } },
                            figure,
                        },
                    },
                    parts,
                },
            }
        );
        tipContent = () => parts.visible || sources?.Invoke().ToList() is not { Count: > 0 } list ? null : tipOf(listed ?? name, list);
        // Without parts there is nothing to open.
        touchable = sources?.Invoke().Any() == true;
        undoesItself = true;
        clicked = () =>
        {
            List<string> list = [.. sources!()];
            parts.text = string.Join("\n", listed != null ? [listed, .. list] : list);
            parts.visible = !parts.visible;
        };
    }

    static Node[] sign(string icon) =>
        icon switch
        {
            "" => [],
            "%" =>
            [
                new Label("%")
                {
                    font = Cuts.row.sized(20),
                    width = 22,
                    color = Palette.secondary,
                },
            ],
            _ => [Icons.image(icon, 22, Palette.secondary)],
        };

    /// <summary>A small text below the name of the number.</summary>
    public string note
    {
        init
        {
            small.text = value;
            small.visible = value != "";
        }
    }

    /// <summary>The title of the list that opens at a click. Needed only if the list does not show the parts of the number.</summary>
    public string? listed { get; init; }

    /// <summary>Whether the number is the sum of the numbers above it. It is written larger then.</summary>
    public bool isSum
    {
        init => (title.font, figure.font) = (Cuts.row, Cuts.heading.sized(26));
    }

    static Column tipOf(string name, List<string> list) =>
        new()
        {
            gap = 3,
            children =
            {
                new Label(name) { font = Cuts.row },
                list.Select(text => new Label(text) { font = Cuts.note }),
            },
        };
}
