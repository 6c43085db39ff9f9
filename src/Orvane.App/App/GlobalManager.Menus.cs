namespace Orvane.App;

// Parts of the program that the menus use: links, the display, the store and saved games.
partial class GlobalManager
{
    public Addresses addresses => field ??= new(openOutside);

    /// <summary>Opens a web page, a mail or a folder with the program that the system uses for it. Returns false when there is
    /// none.</summary>
    public Func<string, bool> openOutside { get; init; } = Addresses.openWithSystem;

    /// <summary>The program's window, whose size the player can change. Null if the program runs without a window, as in most
    /// tests.</summary>
    public IDisplay? display { get; private set; }

    /// <summary>Called when the window has been opened. Gives it the size that the player has chosen in the options.</summary>
    public void showOn(IDisplay display)
    {
        this.display = display;
        if (ScreenSize.read(userProfile.screen, display) is { } chosen)
            chosen.apply(display);
    }

    /// <summary>Whether there is a saved war that the player can continue from the main menu.</summary>
    public bool canContinue => ContinueButton.isShown(userProfile);

    public StoreManager store
    {
        get => field ??= new(this, StoreSettings.read());
        set;
    }

    /// <summary>Opens the store. With a product, it opens that product's category and puts the product first.</summary>
    public void showStore(StoreProduct? product = null)
    {
        if (!stage.screens.contains(ScreenNames.sceneNameStore))
            stage.screens.push(new GUIStore(this, product));
    }

    /// <summary>The news from the store that the first page of the menu shows.</summary>
    public List<NewsItem> news { get; } = [];

    /// <summary>Whether the program shows what is meant only for testers: their own list of products, products that are not public, and
    /// news from the store.</summary>
    public bool isTesting { get; init; }

    /// <summary>Saves the running war under this name. The main menu then offers to continue from this save. Returns null, or the reason if
    /// saving has failed. The menu then still offers the previous save.</summary>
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

    /// <summary>Remembers which save the menu offers to continue when the program starts next time.</summary>
    public void remember(string save, QV_Match match)
    {
        if (prepareToRemember(save, match) is { } write)
            worker(() => write()).unawaited();
    }

    /// <summary>Remembers which save the menu offers to continue when the program starts next time, but leaves the writing to the caller:
    /// the returned function writes the settings, on any thread. Null when nothing has changed.</summary>
    public Func<bool>? prepareToRemember(string save, QV_Match match)
    {
        var known = remembered;
        (userProfile.lastSave, userProfile.lastMatch) = (save, match);
        userProfile.lastAutosaveSeal = save == PathGameData.gameAutoSaveDirName ? null : GameFolder.sealOf(newestAutosave(match));
        // The settings are written only if something has changed, because the save to continue is remembered anew in every phase.
        return known == remembered ? null : userProfile.prepareSave();
    }

    (string, Guid, Rules.MatchType, string, string?) remembered =>
        (userProfile.lastSave, userProfile.lastMatchId, userProfile.lastMatchType, userProfile.lastMatchName, userProfile.lastAutosaveSeal);

    static string newestAutosave(QV_Match? match) => PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, match);

    /// <summary>Remembers the newest autosave if the last run has written it but could not remember it, because the program was killed or the
    /// disk was full. The settings then still name an older save.</summary>
    void rememberUnnoticedAutosave()
    {
        var match = userProfile.lastMatch;
        if (userProfile.lastAutosaveSeal is not { } known || newestAutosave(match) is not { Length: > 0 } newest)
            return;
        GameFolder.finishSwaps(Path.GetDirectoryName(newest)!, isShared: match.type == Rules.MatchType.Email);
        if (GameFolder.sealOf(newest) is { Length: > 0 } seal && seal != known && SavedGame.read(newest) is { } save)
            remember(save.name, save.scenario.match);
    }
}
