namespace Orvane.App;

/// <summary>Two gears that turn while the player has to wait. Things behind them cannot be clicked.</summary>
class WaitingGears : Row
{
    readonly Node topGear = Icons.image("options", 30),
        bottomGear = Icons.image("options", 22);

    public WaitingGears()
    {
        anchor = Anchor.center;
        padding = (18, 8);
        gap = 10;
        surface = GameTheme.panel;
        visible = false;
        children.Add([topGear, bottomGear]);
    }

    /// <summary>The time in seconds before the gears appear, so that short waits show nothing.</summary>
    public float patience { get; init; }

    public void show(bool state = true)
    {
        if (visible == state)
            return;
        visible = state;
        stopTweens();
        topGear.stopTweens();
        bottomGear.stopTweens();
        topGear.rotation = bottomGear.rotation = 0;
        alpha = 0;
        if (!state)
            return;
        play(Tween.sequence(Tween.pause(patience), fadeTo(1, GameTheme.guiCommonFadeTime)));
        topGear.turnTo(360, 6, Ease.Linear).loop();
        bottomGear.turnTo(-360, 6, Ease.Linear).loop();
    }

    public void hide() => show(false);
}
