namespace Orvane.App;

/// <summary>A button that speeds up the turns of other players. Long turns become faster by themselves. After a click, the rest of the turn
/// is shown as fast as possible. The space bar does the same while it is held. Battles of the player and cards that the player should see
/// keep their usual speed. A march of the player becomes faster when the next one is already ordered.</summary>
sealed class HurryButton : Button
{
    const float calm = 4,
        longest = 12,
        steepest = 4,
        hurry = 12;
    const Keys heldKey = Keys.Space;

    readonly GameScene game;
    double watched,
        last;
    bool isHurried;

    public HurryButton(GameScene game)
        : base(Icons.path("next-phase"), L.str("HUD_Hurry"))
    {
        this.game = game;
        visible = false;
        stretch = Stretch.Width;
        shortcut = Keys.Enter;
        tipContent = Tooltip.of(L.str("HUD_Hurry_Tip"));
        clicked = () => isHurried = true;
    }

    protected override void appeared()
    {
        base.appeared();
        stage!.clock.eachFrame(_ => pace(), this);
    }

    void pace()
    {
        double passed = stage!.seconds - last;
        last = stage.seconds;
        bool isWatching = game.war.isRunning && game.sc.players.current is { } player && !game.sc.isLocalHuman(player) && game.isTop;
        if (isWatching)
            watched += passed;
        else if (game.isTop)
            (watched, isHurried) = (0, false);
        visible = isWatching && watched > .5f && !isHurried;
        stage.clock.haste =
            isWatching ? hasteNow
            : game.map.isAwaited ? hurry
            : 1;
    }

    float hasteNow =>
        isHurried || watched > longest || stage!.keyboard.isHeld(heldKey) ? hurry
        : watched < calm ? 1
        : 1 + steepest * (float)(watched - calm) / (longest - calm);
}
