namespace Orvane.App;

/// <summary>The small marks for new scenarios and for offers.</summary>
static class ProductMarks
{
    public static Node isNew() => MainMenuButton.mark(L.str("StoreProduct_New"), isStrong: true);

    public static Node onSale() =>
        new Row
        {
            padding = (8, 2),
            gap = 6,
            surface = new Framed(Palette.well, Palette.paper, 1.5f),
            children =
            {
                Icons.image("offer", 14, Palette.paper),
                new Label(L.str("StoreProduct_Offer")) { font = Cuts.mark, color = Palette.paper },
            },
        };

    public static void show(Row marks, IReadOnlyCollection<StoreProduct> products)
    {
        marks.children.clear();
        if (products.Any(product => product is { isNew: true, removedFromSale: false }))
            marks.add(isNew());
        if (products.Any(product => product is { onSale: true, removedFromSale: false }))
            marks.add(onSale());
    }
}
