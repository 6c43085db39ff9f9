namespace Orvane.App;

/// <summary>The pages of a menu. One is shown, and those that led to it are remembered.</summary>
sealed class MenuPages : Node
{
    readonly GlobalManager program;
    readonly List<ZUNMenu> way = [];

    public MenuPages(GlobalManager program)
    {
        this.program = program;
        stretch = Stretch.Both;
    }

    /// <summary>Whether the pages are in the middle. Otherwise they are on the right.</summary>
    public bool centered { get; init; }

    /// <summary>The page that is shown. Null when only the menu itself is open.</summary>
    public ZUNMenu? last => way.LastOrDefault();

    public Action? changed { get; set; }

    /// <summary>What the Escape key does on every page.</summary>
    public required Action escape { get; init; }

    public void changeMenu(ZUNMenu next)
    {
        hide(last);
        way.Add(next);
        next.pages = this;
        show(next);
        program.sounds.playUI("Open");
    }

    /// <summary>Closes all pages, and takes back what they have changed but not kept.</summary>
    public void giveUp()
    {
        while (last is { } page)
        {
            page.onCancel();
            hide(page);
            way.Remove(page);
        }
        changed?.Invoke();
    }

    public void onBackMenu()
    {
        if (last is not { } page)
            return;
        hide(page);
        way.Remove(page);
        if (last is { } before)
            show(before);
        program.sounds.playUI("Close");
        changed?.Invoke();
    }

    public void onValidate()
    {
        last?.onValidate();
        onBackMenu();
    }

    public void onCancel()
    {
        last?.onCancel();
        onBackMenu();
    }

    /// <summary>Moves the focus to the open page when Tab or an arrow key is pressed, instead of to
    /// the menu beside it. Returns true when the key was used for that.</summary>
    public bool takesFocus(KeyPress press)
    {
        if (
            last is not { } page
            || stage!.keyboard.focus != null
            || press.key is not (Keys.Tab or Keys.Left or Keys.Right or Keys.Up or Keys.Down)
        )
            return false;
        stage.keyboard.focusFirstOn(page);
        return true;
    }

    void show(ZUNMenu page)
    {
        page.stopTweens();
        page.touchable = page.enabled = true;
        page.alpha = 0;
        page.anchor = centered ? Anchor.center : Anchor.topRight;
        page.margin = centered ? default : new(0, 42, 36, 0);
        add(page);
        page.fadeTo(1, GameTheme.guiMainMenuMenuFadeInTime);
        page.show();
        changed?.Invoke();
        // For players who use the keyboard, the focus moves to the new page.
        if (stage is { keyboard: { showsFocus: true } keyboard })
            stage.clock.after(GameTheme.guiMainMenuMenuFadeOutTime / 2, () => keyboard.focusFirstOn(page), page);
    }

    static void hide(ZUNMenu? page)
    {
        if (page == null)
            return;
        page.stopTweens();
        page.touchable = page.enabled = false;
        page.fadeTo(0, GameTheme.guiMainMenuMenuFadeOutTime).then(page.remove);
    }
}
