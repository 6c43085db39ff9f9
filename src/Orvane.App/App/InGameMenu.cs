namespace Orvane.App;

/// Over a running war: back to it, or leave it.
sealed class InGameMenu : ModalScreen
{
    public InGameMenu(GlobalManager program)
    {
        Button entry(string key, Action clicked) => new(L.str(key), clicked) { stretch = Stretch.Width };
        children.Add(
            new Column
            {
                width = 380,
                padding = 28,
                gap = 10,
                surface = GameTheme.panel,
                children =
                {
                    new Label(L.str("InGameMenu_Title")) { font = Cuts.heading, margin = new(0, 0, 0, 6) },
                    new Button(L.str("InGameMenu_Resume"), close)
                    {
                        isMain = true,
                        stretch = Stretch.Width,
                        shortcut = Keys.Escape,
                    },
                    entry("EndGamePanel_MainMenu", () => _ = abandon()),
                    entry("MainMenu_Leave", () => _ = leave()),
                },
            }
        );

        async Task abandon()
        {
            if (await program.alerts.alertConfirmAbandonGame())
                await program.backToMainMenu(withSave: true);
        }

        async Task leave()
        {
            if (await program.alerts.alertConfirmQuitGame())
                await program.quit();
        }
    }
}
