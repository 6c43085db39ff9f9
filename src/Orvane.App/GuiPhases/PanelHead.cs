namespace Orvane.App;

/// <summary>The head of the panel in which the player plays a phase. It shows the flag, the title, and what the player has to do. Numbers
/// can be added at its right end.</summary>
sealed class PanelHead : Row
{
    readonly Label title = new() { font = Cuts.title, overflow = Overflow.Shrink },
        request =
            new()
            {
                font = Cuts.caption.sized(16),
                color = Palette.secondary,
                visible = false,
            };

    public PanelHead(string title, QV_NationSide? side = null)
    {
        stretch = Stretch.Width;
        gap = 14;
        this.title.text = title;
        if (side != null)
            children.Add(new FlagFace(SideLooks.of(side)) { size = new(54, 35) });
        children.Add(
            new Column
            {
                stretch = Stretch.Width,
                gap = -2,
                children = { this.title, request },
            }
        );
    }

    public string text
    {
        set => title.text = value;
    }

    public string wish
    {
        set
        {
            request.text = value;
            request.visible = value != "";
        }
    }
}
