namespace Orvane.App;

// The settings for the language and the screen size. A change can be seen at once, before the player confirms it.
partial class OptionsMainMenu
{
    Stepper? languages;

    Stepper language()
    {
        // After each change of the language, the page is built again. This control is kept, so that it does not lose the focus.
        var stepper = languages ??= new(reverse =>
        {
            LocalizeManager.Instance.shiftCurrentLocale(reverse);
            onLanguageChanged();
        });
        // A change of the language saves the running war and opens it again. So the language can be changed only when the war can be saved.
        if (program.war is { mayBeSaved: false } war)
        {
            stepper.enabled = false;
            stepper.tipContent = Tooltip.of(
                L.str(
                    war.waitsForCard ? "OptionsMenu_LanguageAfterCard"
                    : war.sc.isLocalHuman(war.sc.players.current) ? "OptionsMenu_LanguageSoon"
                    : "OptionsMenu_LanguageLater"
                )
            );
        }
        stepper.show(
            L.str("Language"),
            new Image($"{PathGameData.optionsResourcesLanguagesFlagPath}{L.currentLocale}.png") { height = 20 }
        );
        return stepper;
    }

    void onLanguageChanged()
    {
        build();
        languageChanged?.Invoke();
    }

    // Returns the control for the screen size. The new size is applied a moment after the last click, so that the screen does not change at
    // each click while the player looks for a size.
    Stepper screenSize()
    {
        resolution = new Stepper(reverse =>
        {
            var all = ScreenSize.all(program.display!);
            if (all.Count == 0)
                return;
            int place = screenNow is { } now ? all.IndexOf(now) : -1;
            screenNow = all[place < 0 ? (reverse ? all.Count - 1 : 0) : (place + (reverse ? all.Count - 1 : 1)) % all.Count];
            showScreen();
            int mine = ++steps;
            program.stage.clock.after(.8f, () => (mine == steps ? tryScreen() : Task.CompletedTask).unawaited(), this);
        });
        showScreen();
        return resolution;
    }

    void showScreen()
    {
        if (screenNow is not { } size)
            return;
        int rate = program.display!.refreshRate;
        resolution!.show(
            size.isFull ? L.str("OptionsMenu_FullScreen")
            : rate > 0 ? $"{size.width}x{size.height} ({rate} Hz)"
            : $"{size.width}x{size.height}"
        );
    }

    async Task tryScreen()
    {
        var display = program.display!;
        var (before, last) = (ScreenSize.now(display), screenTried);
        if (screenNow is not { } wanted || wanted == last)
            return;
        wanted.apply(display);
        screenTried = wanted;
        if (await program.stage.screens.push(new KeepScreenBox()).answer)
            return;
        before.apply(display);
        screenNow = screenTried = last;
        showScreen();
    }

    /// <summary>Asks the player whether to keep the new screen size. If it has not been applied yet, that is done first.</summary>
    async Task keepScreen()
    {
        if (program.display == null)
            return;
        await tryScreen();
        if (screenTried != screenBefore)
            program.userProfile.screen = $"{screenTried}";
    }
}
