namespace Orvane.App;

/// <summary>A screen that shows the pictures of a scenario in large size.</summary>
sealed class GUIStoreDetails : ReadingScreen
{
    readonly ImageSlideshow slideshow = new() { stretch = Stretch.Both, isLarge = true };
    readonly Label place = new() { font = Cuts.caption, color = Palette.secondary };

    public GUIStoreDetails(StoreProduct product, IReadOnlyList<string> pictures)
    {
        slideshow.init(pictures, pictures.Select(_ => product.localizedName));
        slideshow.slid = () => place.text = pictures.Count > 1 ? L.str("Store_PictureCount", slideshow.curIndex + 1, pictures.Count) : "";
        clicked = close;
        children.Add(
            new Column
            {
                size = new(1200, 812),
                padding = new(28, 20, 28, 28),
                gap = 18,
                surface = GameTheme.panel,
                // A click next to the panel closes the screen. So the panel must take clicks itself, even though it does nothing with them.
                clicked = () => { },
                children =
                {
                    head(new Label(product.localizedName) { font = Cuts.title, hasTags = false }, place),
                    new Node
                    {
                        stretch = Stretch.Both,
                        padding = 1.5f,
                        surface = new Flat(Palette.edge),
                        children = { slideshow },
                    },
                },
            }
        );
    }

    protected override void loaded() => slideshow.show(true);

    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Left or Keys.Right, isPlain: true })
            return base.onKey(press);
        if (press.key == Keys.Left)
            slideshow.onPreviousClicked();
        else
            slideshow.onNextClicked();
        return true;
    }
}
