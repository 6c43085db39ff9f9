namespace Orvane.App;

/// <summary>Covers the screen while a war is being left, so that the player cannot use the menu or the war any more.</summary>
sealed class LeavingScreen : Screen
{
    /// <param name="hidesWar">Whether the war behind it is hidden. This is needed if the war has to go on for a moment: people who share the
    /// screen must not see each other's secrets then.</param>
    public LeavingScreen(bool hidesWar)
    {
        // The war may still open other screens. They stay behind this one.
        order = 1;
        if (hidesWar)
            surface = new Flat(Palette.well);
    }

    public override bool isModal => true;

    protected override void loaded() => pointerShape = InputManager.shapeOf(CursorType.Loading, stage!);
}
