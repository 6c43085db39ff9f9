namespace Orvane.App;

/// <summary>Shows one page of a menu at a time. It remembers the pages that have led to it, so that the player can go back.</summary>
sealed class MenuPages : Node
{
    readonly GlobalManager program;
    readonly List<ZUNMenu> way = [];

    public MenuPages(GlobalManager program)
    {
        this.program = program;
        stretch = Stretch.Both;
    }

    /// <summary>Whether the pages are in the middle of the screen. Otherwise they are on the right.</summary>
    public bool centered { get; init; }

    /// <summary>The page that is shown now. Null if no page is open.</summary>
    public ZUNMenu? last => way.LastOrDefault();

    public Action? changed { get; set; }

    /// <summary>Called when the player presses Escape on a page.</summary>
    public required Action escape { get; init; }

    public void changeMenu(ZUNMenu next)
    {
        hide(last);
        way.Add(next);
        next.pages = this;
        show(next);
        program.sounds.playUI("Open");
    }

    /// <summary>Closes all pages. Changes that the player has not confirmed are undone.</summary>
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

    /// <summary>If nothing has the focus yet, moves it to the open page when Tab or an arrow key is pressed. Otherwise the focus would move
    /// to the menu beside the page. Returns true when the key was used for that.</summary>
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
        // If the player uses the keyboard, the focus moves to the new page.
        if (stage is { keyboard: { showsFocus: true } keyboard })
            stage.clock.after(GameTheme.guiMainMenuMenuFadeOutTime / 2, () => keyboard.focusFirstOn(page), page);
    }

    static void hide(ZUNMenu? page)
    {
        if (page == null)
            return;
        // Releases a slider that the player still holds. Otherwise it would change the volume again, and its sound would never end.
        page.stage?.pointer.cancel();
        page.stopTweens();
        page.touchable = page.enabled = false;
        page.fadeTo(0, GameTheme.guiMainMenuMenuFadeOutTime).then(page.remove);
    }
}
