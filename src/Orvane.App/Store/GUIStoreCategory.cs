namespace Orvane.App;

/// <summary>A button for one of the historical ages in the store. It has marks if there are new scenarios or offers in this age.</summary>
sealed class GUIStoreCategory : Control
{
    static readonly ControlStyle tile = GameTheme.item with
    {
        hover = new Framed(Palette.chosenRow, Palette.signal, 2),
        pressed = new Framed(Palette.pressed, Palette.signal, 2),
        height = 0,
        padding = 2,
        gap = 0,
    };

    readonly StoreManager store;
    readonly Row marks = new() { gap = 8, margin = new(9, 9, 0, 0) };
    readonly Image arrow = Icons.image("right", 18, Palette.signal);

    public StoreProductCategory category { get; }

    public GUIStoreCategory(StoreManager store, StoreProductCategory category)
    {
        (this.store, this.category) = (store, category);
        name = category.ToString();
        look = tile;
        size = new(248, 203);
        children.Add(
            new Column
            {
                stretch = Stretch.Both,
                children =
                {
                    new Node
                    {
                        size = new(244, 150),
                        children =
                        {
                            new Image(PathGameData.pathToProductCategoryImg(category) + ".png") { stretch = Stretch.Both, fit = Fit.Cover },
                            marks,
                        },
                    },
                    new Row
                    {
                        stretch = Stretch.Both,
                        padding = (13, 0),
                        children =
                        {
                            new Label(L.str(category.ToString()))
                            {
                                font = Cuts.row,
                                anchor = Anchor.left,
                                stretch = Stretch.Width,
                                overflow = Overflow.Shrink,
                            },
                            arrow.with(Anchor.right),
                        },
                    },
                },
            }
        );
        updateBadges();
    }

    public void updateBadges() =>
        ProductMarks.show(
            marks,
            category == StoreProductCategory.Product_MyScenarios ? [] : store.getPublicProducts(StoreSortType.None, category)
        );

    protected override void paint(IPainter painter)
    {
        arrow.alpha = isUnderPointer || showsFocus ? 1 : 0;
        base.paint(painter);
    }
}
