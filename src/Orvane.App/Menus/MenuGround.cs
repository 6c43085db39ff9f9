namespace Orvane.App;

/// <summary>The old map behind the menus, which moves sideways without end. Every second copy is mirrored, so that its
/// rivers continue across the edge.</summary>
sealed class MenuGround : Node
{
    // The time in which two widths of the map pass.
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
        // Moves in steps of a quarter of a pixel: nobody would see smaller ones, and each step must be drawn.
        float steps = 4 * stage!.scale,
            gone = MathF.Round((float)(stage.seconds % seconds / seconds) * 2 * size.X * steps) / steps;
        one.position = new(gone < size.X ? -gone : 2 * size.X - gone, 0);
        mirrored.position = new(size.X - gone, 0);
    }
}
