namespace Orvane.App;

/// Two gears that turn while a computer player thinks. A short thought shows nothing.
sealed class HUDAIComputation : Row
{
    const float elapsedTimeBeforeShowing = .5f;

    readonly Node topGear = Icons.image("options", 30),
        bottomGear = Icons.image("options", 22);

    public HUDAIComputation()
    {
        anchor = Anchor.top;
        margin = new(0, 96, 0, 0);
        padding = (18, 8);
        gap = 10;
        surface = GameTheme.panel;
        visible = false;
        children.Add([topGear, bottomGear, new Label(L.str("Phase_AIComputation")) { font = Cuts.caption }]);
    }

    public void show(bool state)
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
        play(Tween.sequence(Tween.pause(elapsedTimeBeforeShowing), fadeTo(1, SharedData.guiCommonFadeTime)));
        topGear.turnTo(360, 6, Ease.Linear).loop();
        bottomGear.turnTo(-360, 6, Ease.Linear).loop();
    }
}
