namespace Orvane.App;

/// <summary>The picture on the right of the main menu, which shows the night before the war. It is hidden while a page is open, and has a
/// slanted left edge.</summary>
sealed class MenuPoster : Image
{
    const float lean = 110;

    public MenuPoster()
        : base(PathGameData.menuPoster + ".png")
    {
        anchor = Anchor.topRight;
        stretch = Stretch.Both;
        maxWidth = 1160;
        fit = Fit.Cover;
        touchable = false;
    }

    public void show(bool state) =>
        fadeTo(state ? 1 : 0, state ? GameTheme.guiMainMenuMenuFadeInTime : GameTheme.guiMainMenuMenuFadeOutTime);

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        var before = painter.place;
        painter.place = new Matrix3x2(1, 0, -lean / area.height, 1, lean, 0) * before;
        painter.beginClip(area with { width = area.width + lean });
        painter.place = before;
        base.paint(painter);
        painter.endClip();
        painter.line(new(lean, 0), new(0, area.height), 8, Palette.ink);
    }
}
