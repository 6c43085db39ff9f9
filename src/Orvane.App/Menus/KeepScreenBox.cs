namespace Orvane.App;

/// <summary>Asks whether to keep a new screen size. If the player does not answer for some seconds, the old size is restored, because the
/// question may not be readable.</summary>
sealed class KeepScreenBox : Dialog<bool>
{
    const int patience = 10;

    readonly Label time = new() { wrap = true };
    double end;

    public KeepScreenBox() =>
        children.Add(
            new Column
            {
                width = 480,
                padding = 26,
                gap = 16,
                surface = GameTheme.panel,
                children =
                {
                    new Label(L.str("OptionsMenu_KeepScreen")) { font = Cuts.heading, wrap = true },
                    time,
                    new Row
                    {
                        gap = 8,
                        anchor = Anchor.right,
                        children =
                        {
                            new Button(L.str("OptionsMenu_ScreenBack"), () => choose(false)) { shortcut = Keys.Escape },
                            new Button(L.str("Act_Keep"), () => choose(true))
                            {
                                isMain = true,
                                minWidth = 110,
                                shortcut = Keys.Enter,
                            },
                        },
                    },
                },
            }
        );

    protected override void loaded()
    {
        end = stage!.seconds + patience;
        stage.clock.eachFrame(_ => count(), this);
        count();
    }

    void count()
    {
        double left = end - stage!.seconds;
        time.text = L.str("OptionsMenu_ScreenGoesBack", (int)Math.Ceiling(left));
        if (left <= 0)
            choose(false);
    }
}
