namespace Orvane.App;

/// <summary>Announces a phase, with the flag of the player's side. A click, Return or Escape skips it.</summary>
sealed class PhaseScreenTitle : Screen
{
    const float fadeInSceneTimeDelay = 1,
        fadeOutSceneTimeDelay = .75f,
        delayBeforeEndAnim = 1.5f;

    readonly PhaseBanner banner;
    readonly TaskCompletionSource over = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public PhaseScreenTitle(QV_Phase phase, QV_Player player)
    {
        banner = new(SideLooks.of(player.nationSide), phase.name == "" ? "" : L.str(phase.name), L.str(player.name))
        {
            anchor = Anchor.center,
            position = new(560, -150),
            alpha = 0,
        };
        children.Add(banner);
        clicked = close;
    }

    /// <summary>Ends when the title is gone, however it was closed.</summary>
    public Task gone => over.Task;

    public override bool isModal => true;
    public override bool isPassing => true;

    protected override void loaded()
    {
        banner.fadeTo(1, fadeInSceneTimeDelay);
        banner.moveTo(new(0, -150), fadeInSceneTimeDelay, Ease.ExpoOut);
        stage!.clock.after(delayBeforeEndAnim, () => banner.fadeTo(0, fadeOutSceneTimeDelay).then(close), this);
    }

    protected override void closed() => over.TrySetResult();

    protected override bool onKey(KeyPress press)
    {
        if (press.key is not (Keys.Enter or Keys.Escape) || press.repeated)
            return false;
        close();
        return true;
    }
}
