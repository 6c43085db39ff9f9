namespace Orvane.App;

/// <summary>Explains which data about the player are kept, and by whom.</summary>
sealed class GUIPrivacyPolicy : ReadingScreen
{
    public GUIPrivacyPolicy(GlobalManager program)
    {
        name = ScreenNames.sceneNamePrivacy;
        Node text(string key) =>
            new Label(L.str(key))
            {
                wrap = true,
                lineHeight = 1.5f,
                stretch = Stretch.Width,
            };
        Button leading(string icon, string key, string address) =>
            new(Icons.path(icon), L.str(key), () => program.addresses.open(address)) { enabled = address != "" };
        children.Add(
            new Column
            {
                width = 760,
                padding = 28,
                gap = 18,
                surface = GameTheme.panel,
                children =
                {
                    new Label(L.str("OptionsMenu_Privacy")) { font = Cuts.title },
                    text("Privacy_Game"),
                    text("Privacy_Engine"),
                    new Space(4),
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 12,
                        children =
                        {
                            leading("info", "Privacy_EnginePage", program.addresses.enginePrivacy),
                            leading("mail", "OptionsMenu_Write", program.addresses.support),
                            new Space(),
                            new Button(L.str("Menu_Close"), close) { isMain = true, minWidth = 130 },
                        },
                    },
                },
            }
        );
    }
}
