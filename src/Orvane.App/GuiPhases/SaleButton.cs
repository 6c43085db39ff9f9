namespace Orvane.App;

/// <summary>The button that buys a card or a replacement. It shows the price, and how many more the player can buy.</summary>
sealed class SaleButton : Button
{
    readonly Label offer = new()
    {
        font = Cuts.caption,
        color = Palette.secondary,
        overflow = Overflow.Shrink,
    };

    public SaleButton(string icon, string name, Action clicked)
    {
        this.clicked = clicked;
        size = new(164, 78);
        pack = 0;
        padding = (10, 0);
        gap = 10;
        children.Add([
            Icons.image(icon, 28),
            new Column
            {
                stretch = Stretch.Width,
                children =
                {
                    new Label(name)
                    {
                        font = Cuts.row,
                        lineHeight = 1.1f,
                        stretch = Stretch.Width,
                        wrap = true,
                    },
                    offer,
                },
            },
        ]);
    }

    /// <summary>Whether a lesson of the tutorial is pointing at this button.</summary>
    public bool isCalled { get; set; }

    public void show(int price, int left, bool isAffordable)
    {
        offer.text = $"<icon=gold> {price}, {L.str("Purchase_CanStillBuy", left)}";
        enabled = left > 0 && isAffordable;
    }

    protected override void paintOver(IPainter painter)
    {
        if (isCalled && isEnabled)
            Pulse.paint(this, painter);
        base.paintOver(painter);
    }
}
