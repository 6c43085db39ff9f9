namespace Orvane.App;

// The settings for matches by e-mail: the player's name and address, and the folder for the turns.
partial class OptionsMainMenu
{
    /// <summary>Returns the switch for matches by e-mail, and the settings for them. These settings are hidden until matches by e-mail are
    /// switched on.</summary>
    Node[] emailMatches()
    {
        var details = new Column
        {
            stretch = Stretch.Width,
            gap = 4,
            visible = options.pbemMode,
        };
        details.children.Add(emailDetails());
        var title = toggle("OptionsMenu_EmailMatches", options.pbemMode, isOn => details.visible = options.pbemMode = isOn);
        title.look = GameTheme.theme.toggle with { font = Cuts.heading, height = 30 };
        return
        [
            new Column
            {
                stretch = Stretch.Width,
                gap = 4,
                margin = new(0, 12, 0, 4),
                children = { title, new ThinLine() },
            },
            details,
        ];
    }

    void takeEmailChanges()
    {
        SharedData.pbemMode = program.userProfile.pbemMode;
        // If matches by e-mail were switched on, looks for turns at once, because some may already be in the folder.
        if (SharedData.pbemMode && program.war == null)
            program.emailMatches.look().unawaited();
    }

    Node[] emailDetails()
    {
        var folder = new Label
        {
            font = Cuts.note,
            stretch = Stretch.Width,
            overflow = Overflow.Cut,
            hasTags = false,
        };
        showFolder();
        var place = well(folder);
        place.stretch = Stretch.Width;
        // The address cannot be changed during a match by e-mail. The match recognises the player by it, and would otherwise let the
        // computer play the player's side.
        bool isInMatch = program.war is { sc.current.match.type: Rules.MatchType.Email };
        return
        [
            line("OptionsMenu_YourName", field(options.userName, text => options.userName = text)),
            line(
                "OptionsMenu_YourAddress",
                isInMatch ? fixedAddress(options.userEmail) : field(options.userEmail, text => options.userEmail = text.Trim())
            ),
            line(
                "OptionsMenu_Folder",
                new Row
                {
                    width = 300,
                    gap = 8,
                    children =
                    {
                        place,
                        new Button(Icons.path("folder"), L.str("OptionsMenu_Change"), () => chooseFolder().unawaited())
                        {
                            look = GameTheme.button with { height = 36, padding = (10, 0) },
                        },
                    },
                }
            ),
            toggle("OptionsMenu_DeleteArchives", options.deletePBEMZipSavesAfterImport, isOn =>
                options.deletePBEMZipSavesAfterImport = isOn
            ),
        ];

        async Task chooseFolder()
        {
            if (await FileBrowserManager.choosePBEMSavesPath(program, options.pathToPBEMSavesDir ?? "") is { } chosen)
                options.pathToPBEMSavesDir = chosen;
            showFolder();
        }

        void showFolder() => folder.text = options.pathToPBEMSavesDir is { Length: > 0 } path ? path : L.str("OptionsMenu_NoValidPath");
        static TextField field(string text, Action<string> changed) =>
            new(text, changed) { size = new(300, fieldHigh), stretch = Stretch.None };
    }

    static Node fixedAddress(string address)
    {
        var shown = well(
            new Label(address)
            {
                stretch = Stretch.Width,
                overflow = Overflow.Cut,
                hasTags = false,
            },
            300
        );
        shown.tipContent = Tooltip.of(L.str("OptionsMenu_AddressLater"));
        return shown;
    }

    static Node well(Label text, float width = float.NaN) =>
        new()
        {
            width = width,
            padding = (10, 8),
            surface = new Framed(Palette.well, Palette.rowLine),
            children = { text },
        };
}
