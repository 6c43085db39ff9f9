using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

// Downloads scenarios from the store and installs them. The installed version of a scenario can be played until it is replaced by a new
// one.
partial class StoreManager
{
    const long largestArchive = 1L << 30;

    /// <summary>A scenario that is being downloaded, with its name and version at the time of the request. They are kept here, because a
    /// new list from the store may change them in `product` during the download.</summary>
    sealed record Pack(StoreProduct product, string name, string version)
    {
        public string archive => ScenarioFolders.archive(name);
    }

    readonly Queue<Pack> pInstallationQueue = [];

    // Scenarios that were downloaded and can be installed. If a war with one of them is being played, its installation waits until the
    // player has left that war.
    readonly List<Pack> readied = [];
    Pack? unzipped;
    (GUIMessageBox alert, string reason)? failure;
    GUIMessageBox? notice;

    /// <summary>Asks whether to download the scenario, and starts the download if the player agrees.</summary>
    public async Task offerDownload(StoreProduct product)
    {
        string question = $"{L.str("StoreProduct_DownloadScenarioQuestion")} ({product.sizeString})";
        if (await program.alerts.showAlert(product.localizedName, question, MsBoxType.QUESTION, act: "StoreProduct_Download").answer)
            downloadProduct(product);
    }

    public void downloadProduct(StoreProduct product)
    {
        if (!product.installed)
            fetch(product);
    }

    public void updateProduct(StoreProduct product)
    {
        if (product.installed)
            fetch(product);
    }

    void fetch(StoreProduct product)
    {
        if (
            !exists
            || product.removedFromSale
            || product.dlState != StoreProductDLState.None
            || !pProducts.Contains(product)
            || ScenarioFolders.folderName(product.name) is not { } name
        )
            return;
        Pack pack = new(product, name, product.storeVersionNumber);
        bool isAsked = cloud.download(
            new()
            {
                bucket = settings.scenarioBucket,
                fromPath = getProductURIPath(product),
                destPath = pack.archive,
                mostBytes = largestArchive,
                started = () => change(product, StoreProductDLState.Downloading),
                progressed = part => advance(product, part / 2),
                over = result => onProductDownloaded(pack, result),
            }
        );
        if (!isAsked)
            return;
        product.hasFailed = false;
        change(product, StoreProductDLState.DownloadQueued);
        warnOfLeaving().unawaited();
    }

    async Task warnOfLeaving()
    {
        if (!program.userProfile.showDLDontLeaveAppAlert || notice is { isOpen: true })
            return;
        var box = notice = program.alerts.showAlert(
            L.str("Store_DownloadStarted"),
            L.str("Store_AlertDontLeave"),
            MsBoxType.INFO,
            mayStayAway: true
        );
        await box.answer;
        if (!box.staysAway)
            return;
        program.userProfile.showDLDontLeaveAppAlert = false;
        program.userProfile.save(true);
    }

    void change(StoreProduct product, StoreProductDLState state, float progress = 0)
    {
        (product.dlState, product.progress, product.isInstalling) = (state, progress, false);
        onProductChangedEvent?.Invoke(product);
        // Closes the message about running downloads when the last one is over.
        if (pProducts.TrueForAll(one => one.dlState == StoreProductDLState.None))
            notice?.close();
    }

    void advance(StoreProduct product, float progress)
    {
        product.progress = progress;
        onProductChangedEvent?.Invoke(product);
    }

    void onProductDownloaded(Pack pack, DownloadResult result)
    {
        if (result != DownloadResult.Whole)
        {
            string reason = result switch
            {
                DownloadResult.NoSpaceLeft => "Store_DeviceFull",
                DownloadResult.NotWritten => "Store_FolderProtected",
                DownloadResult.Silent => "StoreProduct_DownloadTimeout",
                _ => "Store_CheckConnection",
            };
            fail(pack.product, "StoreProduct_DownloadFailed", L.str(reason));
        }
        else if (pack.product.type == StoreProductType.Scenario)
        {
            pInstallationQueue.Enqueue(pack);
            unzipNext();
        }
        else
            change(pack.product, StoreProductDLState.None);
    }

    void unzipNext()
    {
        if (unzipped != null || !pInstallationQueue.TryDequeue(out var pack))
            return;
        unzipped = pack;
        pack.product.isInstalling = true;
        advance(pack.product, .5f);
        var loop = program.stage.loop;
        Task.Run(() =>
        {
            int told = 0;
            var refusal = ScenarioFolders.prepare(pack.archive, pack.name, part =>
            {
                if ((int)(part * 50) is var step && step <= told)
                    return;
                told = step;
                loop.post(() => advance(pack.product, .5f + part / 2));
            });
            loop.post(() => onUnzipOver(pack, refusal));
        });
    }

    void onUnzipOver(Pack pack, Refusal? refusal)
    {
        unzipped = null;
        unzipNext();
        if (refusal != null)
        {
            Debugger.LogError($"{pack.name} was not installed: {refusal.reason}");
            fail(pack.product, "StoreProduct_InstallationFailed", refusal.remedy == "" ? "" : L.str(refusal.remedy));
            return;
        }
        ScenarioFolders.keep(pack.name, pack.version);
        readied.Add(pack);
        installWaiting();
    }

    /// <summary>Installs scenarios that were already downloaded in an earlier run of the program. They could not be installed then, because
    /// a war with them was being played.</summary>
    void takeUpReadied()
    {
        foreach (var (name, version) in ScenarioFolders.kept())
            if (pProducts.Find(product => product.name == name) is { } product)
                readied.Add(new(product, name, version));
        if (readied.Count > 0)
            program.stage.clock.after(1, installWaiting, readied);
    }

    void installWaiting()
    {
        foreach (var pack in readied.Where(pack => !isPlayed(pack.name)).ToList())
        {
            readied.Remove(pack);
            offer(pack).unawaited();
        }
        var clock = program.stage.clock;
        clock.end(readied);
        if (readied.Count > 0)
            clock.after(1, installWaiting, readied);
    }

    /// <summary>Installs a new version. If saved wars would lose something by it, asks the player first. If the player refuses, the old
    /// version stays.</summary>
    async Task offer(Pack pack)
    {
        string harm = "";
        if (pack.product.installed)
            await program.worker(() =>
                harm = ChangedScenario.harmedBy(pack.name, ScenarioFolders.readied(pack.name), SavedGames.allOf(program.userProfile))
            );
        if (
            harm != ""
            && !await program
                .alerts.showAlert(
                    pack.product.localizedName,
                    $"{L.str("StoreProduct_UpdateHarms")}\n{harm}",
                    MsBoxType.QUESTION,
                    act: "StoreProduct_DoUpdate"
                )
                .answer
        )
        {
            ScenarioFolders.giveUp(pack.name);
            change(pack.product, StoreProductDLState.None);
        }
        // The player may have begun a war with this scenario while the saves were being searched. The installation then waits until that
        // war is over.
        else if (isPlayed(pack.name))
        {
            readied.Add(pack);
            program.stage.clock.after(1, installWaiting, readied);
        }
        else
            install(pack);
    }

    bool isPlayed(string scenario) => program.loadingGame || program.war?.sc.current?.name == scenario;

    void install(Pack pack)
    {
        var product = pack.product;
        if (!ScenarioFolders.install(pack.name))
        {
            fail(product, "StoreProduct_InstallationFailed");
            return;
        }
        (product.installed, product.localVersionNumber) = (true, pack.version);
        save();
        program.shelf.addAvailableScenario(PathGameData.pathToDownloadedScenario(pack.name));
        change(product, StoreProductDLState.None);
        onScenariosChangedEvent?.Invoke(product);
    }

    void fail(StoreProduct product, string title, string reason = "")
    {
        product.hasFailed = true;
        change(product, StoreProductDLState.None);
        tellFailure(product, title, reason);
    }

    /// <summary>Reports a failed download in a message. If another download fails for the same reason while the message is open, its name
    /// is added to the message.</summary>
    void tellFailure(StoreProduct product, string title, string reason)
    {
        // Waits while a war is being loaded, because its map would cover the message.
        if (program.loadingGame)
            program.stage.clock.after(1, () => tellFailure(product, title, reason));
        else if (failure is { alert: { isOpen: true } alert } last && last.reason == title + reason)
            alert.message += "\n" + product.localizedName;
        else
            failure = (
                program.alerts.showAlert(L.str(title), $"{reason}\n{product.localizedName}".Trim(), MsBoxType.ERROR),
                title + reason
            );
    }
}
