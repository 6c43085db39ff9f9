namespace Orvane.App;

/// <summary>The title of the game in large letters, with the banners of its three sides above it.</summary>
sealed class TitleBanners : Node
{
    public TitleBanners()
    {
        anchor = Anchor.top;
        size = new(640, 710);
        pivot = Anchor.top;
        touchable = false;
        children.Add([
            new Image(PathGameData.menuBanners + ".png") { anchor = Anchor.top, size = new(530, 490) },
            new Label("Banners of")
            {
                anchor = Anchor.top,
                margin = new(0, 494, 0, 0),
                font = Cuts.title.sized(46),
                color = Palette.secondary,
            },
            new Label("Orvane")
            {
                anchor = Anchor.top,
                margin = new(0, 508, 0, 0),
                font = Cuts.title.sized(168),
            },
        ]);
    }
}
