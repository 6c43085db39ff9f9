namespace Orvane.App;

/// <summary>The banner that announces each step of a battle or siege. The player can remove it with a click, Return or Space.</summary>
sealed class GUIBattleRoundTitle(BattlePace pace) : Node
{
    public const float showTitleDelay = 2.5f;
    const float fadeInTimeDelay = .4f,
        fadeOutTimeDelay = .2f,
        quickTitleDelay = 1.4f;

    // The colours of a banner for steps that concern both sides.
    static readonly SideLook nobodys = new(Palette.panel, Palette.well, Palette.paper, Hoist.Plain, Emblem.None);

    /// <summary>Shows the banner for some time. Ends when it has disappeared.</summary>
    public async Task show(QV_NationSide? side, string title, string text = "", float? seconds = null)
    {
        children.clear();
        var banner = new PhaseBanner(side == null ? nobodys : SideLooks.of(side), Sums.begun(title), Sums.begun(text))
        {
            alpha = 0,
            anchor = Anchor.center,
            clicked = pace.hurry,
        };
        children.Add(banner);
        _ = banner.fadeTo(1, fadeInTimeDelay);
        await pace.pause(seconds ?? (pace.isQuick ? quickTitleDelay : showTitleDelay));
        if (stage == null)
            return;
        await banner.fadeTo(0, fadeOutTimeDelay);
        banner.remove();
    }
}
