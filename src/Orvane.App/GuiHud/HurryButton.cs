namespace Orvane.App;

/// <summary>Speeds up the turns of other players. The longer they take, the faster they are shown. A click hurries the rest of them, the
/// space bar only while it is held. The player's own battles and cards that are shown to the player keep their speed.</summary>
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
        stage.clock.haste = isWatching ? hasteNow : 1;
    }

    float hasteNow =>
        isHurried || watched > longest || stage!.keyboard.isHeld(heldKey) ? hurry
        : watched < calm ? 1
        : 1 + steepest * (float)(watched - calm) / (longest - calm);
}
