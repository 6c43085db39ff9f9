namespace Orvane.App;

/// <summary>The old map behind the menus. It drifts sideways without end; every other copy is mirrored, so that its rivers go on.</summary>
sealed class MenuGround : Node
{
    // Two widths of the map in this time.
    const float seconds = 360;

    readonly Image one = ground(),
        mirrored = ground();

    public MenuGround()
    {
        stretch = Stretch.Both;
        touchable = false;
        clip = true;
        mirrored.scale = new(-1, 1);
        children.Add([one, mirrored]);
    }

    static Image ground() => new(PathGameData.menuBackground + ".png") { stretch = Stretch.Both, fit = Fit.Cover };

    protected override void appeared() => stage!.clock.eachFrame(_ => drift(), this);

    void drift()
    {
        // Smaller steps than a quarter of a pixel nobody sees, and each would be drawn.
        float steps = 4 * stage!.scale,
            gone = MathF.Round((float)(stage.seconds % seconds / seconds) * 2 * size.X * steps) / steps;
        one.position = new(gone < size.X ? -gone : 2 * size.X - gone, 0);
        mirrored.position = new(size.X - gone, 0);
    }
}
