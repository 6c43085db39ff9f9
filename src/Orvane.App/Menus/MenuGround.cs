namespace Orvane.App;

/// <summary>The background of the menus: an old map that moves slowly to the side without end. Copies of the same picture follow each
/// other. Every second one is mirrored, so that rivers continue at the edges.</summary>
sealed class MenuGround : Node
{
    // The number of seconds in which the map moves by twice its width. After that the movement repeats itself.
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
        // The map moves in steps of a quarter of a pixel. Smaller steps would not be visible, but each of them would have to be drawn.
        float steps = 4 * stage!.scale,
            gone = MathF.Round((float)(stage.seconds % seconds / seconds) * 2 * size.X * steps) / steps;
        one.position = new(gone < size.X ? -gone : 2 * size.X - gone, 0);
        mirrored.position = new(size.X - gone, 0);
    }
}
