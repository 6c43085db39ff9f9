namespace Orvane.App;

/// <summary>The page with the options. Changes of the volume, the language and the screen size have an effect at once. When the page
/// closes, the player confirms all changes or cancels them.</summary>
sealed partial class OptionsMainMenu : ZUNMenu
{
    // The height of text fields, which is that of the other controls on this page.
    const float fieldHigh = 36;
    const string testAmbience = "Sounds/Default/ambience-land";

    readonly QV_UserProfile before,
        options;
    readonly List<Volume> volumes = [];
    readonly SystemLanguage pLocale = L.currentLocale;
    readonly ScreenSize? screenBefore;

    // `screenNow` is the screen size that the page shows, and `screenTried` is the one that was applied last. They differ for a moment
    // after each click. The window itself may be smaller, because its frame needs room too.
    ScreenSize? screenNow,
        screenTried;
    Stepper? resolution;
    int steps;

    public OptionsMainMenu(GlobalManager program)
        : base(program)
    {
        (before, options) = (program.userProfile.copy(), program.userProfile.copy());
        foreach (var type in (SoundType[])[SoundType.SOUND_MUSIC, SoundType.SOUND_FX, SoundType.SOUND_AMBIENT])
            volumes.Add(new(type, program.sounds.volume(type)));
        if (program.display is { } display)
            screenNow = screenTried = screenBefore = ScreenSize.now(display);
        build();
    }

    /// <summary>Called when the player has chosen another language, so that the menu beside this page can update its texts.</summary>
    public Action? languageChanged { get; init; }

    void build()
    {
        children.clear();
        var left = new Column
        {
            stretch = Stretch.Both,
            gap = 4,
            children =
            {
                group("OptionsMenu_Sound"),
                volume("OptionsMenu_Music", SoundType.SOUND_MUSIC),
                volume("OptionsMenu_Effects", SoundType.SOUND_FX, PathGameData.soundBreakthroughRegionSelected),
                // A battle has its own ambience, which would not begin again after the test sound.
                volume(
                    "OptionsMenu_Surroundings",
                    SoundType.SOUND_AMBIENT,
                    program.sounds.isPlaying(SoundType.SOUND_AMBIENT) ? null : testAmbience
                ),
                group("OptionsMenu_LanguageAndScreen"),
                line("OptionsMenu_Language", language()),
            },
        };
        if (program.display != null)
            left.add(line("OptionsMenu_Screen", screenSize()));
        left.children.Add(emailMatches());
        children.Add([
            new Label(L.str("MainMenu_Options")) { font = Cuts.title },
            new Row
            {
                stretch = Stretch.Both,
                gap = 24,
                children =
                {
                    left,
                    new Column
                    {
                        stretch = Stretch.Both,
                        gap = 1,
                        children = { computerPlayers(), war(), lessons(), new Space(12), documents() },
                    },
                },
            },
            footer(
                backButton("OptionsMenu_Cancel"),
                new Space(),
                nextButton("confirm", L.str("OptionsMenu_Keep"), () => pages.onValidate())
            ),
        ]);
    }

    static Column group(string title) =>
        new()
        {
            stretch = Stretch.Width,
            gap = 4,
            margin = new(0, 12, 0, 4),
            children =
            {
                new Label(L.str(title)) { font = Cuts.heading },
                new ThinLine(),
            },
        };

    static Row line(string text, params Node[] controls)
    {
        var row = new Row
        {
            stretch = Stretch.Width,
            gap = 12,
            minHeight = 36,
            children =
            {
                new Label(L.str(text))
                {
                    font = Cuts.caption.sized(15),
                    stretch = Stretch.Width,
                    overflow = Overflow.Shrink,
                },
            },
        };
        row.children.Add(controls);
        return row;
    }

    static Toggle toggle(string text, bool isOn, Action<bool> changed) => new(L.str(text), isOn, changed) { stretch = Stretch.Width };

    Row volume(string text, SoundType type, string? sound = null)
    {
        var figure = new Label
        {
            font = Cuts.row,
            width = 34,
            align = Anchor.topRight,
        };
        var slider = new Slider(program.sounds.volume(type))
        {
            width = 274,
            stretch = Stretch.None,
            changed = value =>
            {
                program.sounds.changeVolume(value, type);
                write(value);
            },
        };
        write(slider.value);
        if (sound != null)
        {
            slider.pressed = _ => program.sounds.play(sound, type, loop: true);
            slider.released = _ => program.sounds.fadeOut(type, .1f);
        }
        return line(text, slider, figure);

        void write(float value) => figure.text = $"{MathF.Round(value * 100)}";
    }

    Node[] computerPlayers()
    {
        Stepper level = null!;
        level = new(reverse =>
        {
            options.aiLevel = reverse ? EnumTypes.previous(options.aiLevel, false) : EnumTypes.next(options.aiLevel, false);
            showLevel();
        })
        {
            tipContent = Tooltip.of(() =>
                L.str("OptionsMenu_LevelTip", SharedData.aiIncomeBonus(options.aiLevel), SharedData.aiPVBonus(options.aiLevel))
            ),
        };
        showLevel();
        return
        [
            group("OptionsMenu_ComputerPlayers"),
            line("OptionsMenu_PlayLike", level),
            toggle("OptionsMenu_AutoPass", options.aiAutoPass, isOn => options.aiAutoPass = isOn),
            line(
                "OptionsMenu_After",
                new TextField($"{options.aiAutoPassDelay}", text =>
                    options.aiAutoPassDelay = uint.TryParse(text, out uint delay) ? delay : before.aiAutoPassDelay
                )
                {
                    size = new(62, fieldHigh),
                    stretch = Stretch.None,
                    longest = 4,
                    allows = char.IsAsciiDigit,
                },
                new Label(L.str("OptionsMenu_Seconds")) { font = Cuts.caption.sized(15) }
            ),
        ];

        void showLevel() => level.show(L.str("Game_Difficulty_" + options.aiLevel));
    }

    Node[] war() =>
        [
            group("OptionsMenu_War"),
            fog(),
            toggle("OptionsMenu_Summary", options.alwaysDisplaySummary, isOn => options.alwaysDisplaySummary = isOn),
            toggle("OptionsMenu_CardMessages", options.showCardMessages, isOn => options.showCardMessages = isOn),
        ];

    /// <summary>Builds the switch for the fog of war. If several people play the running war, the fog cannot be switched off, because one
    /// of them could then see what the others hide.</summary>
    Column fog()
    {
        var fog = toggle("OptionsMenu_Fog", options.enableFogOfWar, isOn => options.enableFogOfWar = isOn);
        var column = new Column { stretch = Stretch.Width, children = { fog } };
        string? reason = program.war switch
        {
            { sc.current.match.type: Rules.MatchType.Email } => "OptionsMenu_FogByEmail",
            { scene.seats.isShared: true } => "OptionsMenu_FogShared",
            _ => null,
        };
        if (reason == null)
            return column;
        (fog.isOn, fog.enabled) = (program.scenarioCtrl.isFogOn, false);
        column.children.Add(
            new Label(L.str(reason))
            {
                font = Cuts.note,
                color = Palette.secondary,
                stretch = Stretch.Width,
                wrap = true,
            }
        );
        return column;
    }

    Node[] lessons() =>
        [
            group("OptionsMenu_Lessons"),
            toggle("OptionsMenu_LessonCards", options.showTutorialCards, isOn => options.showTutorialCards = isOn),
            toggle("OptionsMenu_LessonsFirst", options.showTutorialsOnTop, isOn => options.showTutorialsOnTop = isOn),
        ];

    Node documents() =>
        new Column
        {
            stretch = Stretch.Width,
            gap = 8,
            children =
            {
                // The e-mail manual can be opened even while matches by e-mail are switched off, because it explains how to switch them on.
                buttons(
                    document("log", "OptionsMenu_Rules", GameDocuments.rules),
                    document("mail", "OptionsMenu_EmailManual", GameDocuments.emailManual)
                ),
                buttons(
                    small("OptionsMenu_Credits", () => program.stage.screens.push(new GameCredits(program))),
                    small("OptionsMenu_Privacy", () => program.stage.screens.push(new GUIPrivacyPolicy(program))),
                    outside("OptionsMenu_Write", program.addresses.support),
                    outside("OptionsMenu_Rate", program.addresses.review)
                ),
            },
        };

    static Row buttons(params Node[] all)
    {
        var row = new Row { stretch = Stretch.Width, gap = 10 };
        row.children.Add(all);
        return row;
    }

    Button document(string icon, string title, string? path)
    {
        var button = small(title, () => program.stage.screens.push(new GUIPDFScene(program, L.str(title), path!)));
        button.children.Insert(0, Icons.image(icon, 18));
        button.enabled = path != null;
        return button;
    }

    Button outside(string title, string address)
    {
        var button = small(title, () => program.addresses.open(address));
        button.enabled = address != "";
        return button;
    }

    static Button small(string title, Action clicked) =>
        new(L.str(title), clicked)
        {
            stretch = Stretch.Width,
            look = GameTheme.button with { height = 36, padding = (8, 0), font = Cuts.button.sized(15) },
        };

    public override void onValidate()
    {
        var profile = program.userProfile;
        profile.takeChanges(before, options);
        profile.musicVolume = program.sounds.volume(SoundType.SOUND_MUSIC);
        profile.soundVolume = program.sounds.volume(SoundType.SOUND_FX);
        profile.ambientSndVolume = program.sounds.volume(SoundType.SOUND_AMBIENT);
        if (L.currentLocale != profile.language)
            profile.language = L.currentLocale;
        takeEmailChanges();
        finish(hasOtherLanguage: L.currentLocale != pLocale).unawaited();
    }

    // Applies the changes of the screen size and then of the language. The order matters: a new language opens the running war again, which
    // would cover the question about the screen size, and the message if the settings cannot be saved.
    async Task finish(bool hasOtherLanguage)
    {
        // The player may close the window while the game asks about the screen size. The other changes must be kept then.
        program.userProfile.save(true);
        await keepScreen();
        await program.keepChanges();
        if (hasOtherLanguage)
            await program.launcher.reopen();
    }

    sealed record Volume(SoundType type, float value);

    public override void onCancel()
    {
        foreach (var one in volumes)
            program.sounds.changeVolume(one.value, one.type);
        // A screen size that the player has chosen just now must not be applied any more.
        screenNow = screenTried;
        if (program.display is { } display && screenBefore is { } size && ScreenSize.now(display) != size)
            size.apply(display);
        if (L.currentLocale == pLocale)
            return;
        LocalizeManager.Instance.setLocale(pLocale);
        languageChanged?.Invoke();
    }
}
