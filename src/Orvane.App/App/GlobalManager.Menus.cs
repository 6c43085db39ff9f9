namespace Orvane.App;

// What the menus need of the program.
partial class GlobalManager
{
    public Addresses addresses => field ??= new(openOutside);

    /// <summary>How the system opens a page, a mail or a folder; false when it cannot.</summary>
    public Func<string, bool> openOutside { get; init; } = Addresses.openWithSystem;

    /// <summary>Null while nobody sees the stage.</summary>
    public IDisplay? display { get; private set; }

    /// <summary>The size that the player has chosen comes back with him.</summary>
    public void showOn(IDisplay display)
    {
        this.display = display;
        if (ScreenSize.read(userProfile.screen, display) is { } chosen)
            chosen.apply(display);
    }

    /// <summary>A war waits to be gone on with, if only in an older copy.</summary>
    public bool canContinue => ContinueButton.isShown(userProfile);

    public StoreManager store
    {
        get => field ??= new(this, StoreSettings.read());
        set;
    }

    /// <summary>With a product its kind is opened, and it stands first.</summary>
    public void showStore(StoreProduct? product = null)
    {
        if (!stage.screens.contains(ScreenNames.sceneNameStore))
            stage.screens.push(new GUIStore(this, product));
    }

    /// <summary>What the store tells on the menu's first page.</summary>
    public List<NewsItem> news { get; } = [];

    /// <summary>Testers see what players of another platform do.</summary>
    public bool isTesting { get; init; }

    /// <summary>Saves the running war under a name, and goes on under it. What went wrong comes back; then all is as before.</summary>
    public async Task<string?> saveAs(string name)
    {
        if (war is not { sc: { current: { } scenario } sc })
            return L.str("Report_NotSavedNow");
        var begin = war.isWhole ? null : war.beginOfPhase();
        if (!war.isWhole && begin == null)
            return L.str("Report_NotSavedNow");
        string folder = PathGameData.pathToSaveDir(name, scenario.match);
        try
        {
            await worker(begin == null ? sc.prepareSave(folder) : () => GameFolder.copy(begin.folder, folder));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Debugger.LogError(failure.Message);
            return failure.Message;
        }
        scenario.baseDirPath = folder;
        remember(name, scenario.match);
        achievements.push();
        return null;
    }

    /// <summary>The save to go on with the next time.</summary>
    public void remember(string save, QV_Match match)
    {
        if (prepareToRemember(save, match) is { } write)
            worker(() => write()).unawaited();
    }

    /// <summary>The same, but whoever calls the answer writes it down, on any thread. Null when nothing has changed.</summary>
    public Func<bool>? prepareToRemember(string save, QV_Match match)
    {
        var known = (userProfile.lastSave, userProfile.lastMatchType, userProfile.lastMatchName, userProfile.lastMatchId);
        (userProfile.lastSave, userProfile.lastMatch) = (save, match);
        // Each phase comes here: a file is not written for nothing.
        return known == (save, match.type, match.name, match.id) ? null : userProfile.prepareSave();
    }
}
