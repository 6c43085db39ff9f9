namespace Orvane.App;

/// Ends a step. It glows when nothing else is left to do, and presses itself in a computer player's turn if the player wants so.
sealed class NextPhaseButton : Button
{
    const float pulse = 1.6f;

    bool glows;
    float waited;

    public NextPhaseButton(string text)
        : base(Icons.path("next-phase"), text) => look = GameTheme.nextButton;

    /// Only buttons for which a computer player's phase waits.
    public bool allowAIAutoPass { get; init; }

    public bool activateOnReturnKey
    {
        init => shortcut = value ? Keys.Enter : null;
    }

    public void glow(bool state) => glows = state;

    protected override void appeared()
    {
        base.appeared();
        if (allowAIAutoPass)
            stage!.clock.eachFrame(waitToPass, this);
    }

    bool shouldActivateAutoPass =>
        GM.sc is { table.isThinking: false, players.current.isComputer: true, userProfile.aiAutoPass: true, current.tutorial: false }
        && isSeen
        && isEnabled
        // Under a menu or a question the game rests.
        && stage!.screens.all.SkipWhile(above => above != screen).Skip(1).All(above => !above.isModal);

    void waitToPass(float seconds)
    {
        waited = shouldActivateAutoPass ? waited + seconds : 0;
        if (waited < GM.userProfile.aiAutoPassDelay || waited == 0)
            return;
        waited = 0;
        click();
    }

    protected override void paintOver(IPainter painter)
    {
        if (glows && isEnabled)
        {
            float before = painter.alpha;
            painter.alpha = before * (.5f - .5f * MathF.Cos((float)stage!.seconds * MathF.Tau / pulse));
            GameTheme.theme.focus.paint(painter, area);
            painter.alpha = before;
        }
        base.paintOver(painter);
    }
}
