using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

// Downloads the list of all scenarios in the store when the main menu opens, and updates the copy of this list at this device.
partial class StoreManager
{
    // The downloaded list is stored in a file of its own. The copy at this device must not be overwritten, because only that one says which
    // scenarios are installed.
    static string pathToNewProductList => PathGameData.pathToStoreProductList + ".new-catalogue";

    public void updateProductList()
    {
        if (!exists)
            return;
        string file = program.isTesting ? PathGameData.storeProductListTestingFilename : PathGameData.storeProductListFilename;
        cloud.download(
            new()
            {
                bucket = settings.scenarioBucket,
                fromPath = file,
                destPath = pathToNewProductList,
                over = onNewProductListDownloaded,
            }
        );
    }

    /// <summary>Downloads the list of tutorial videos. Calls `come` when a new list has arrived, but not if the download has
    /// failed.</summary>
    public void downloadTutorialVideos(Action come)
    {
        if (exists)
            cloud.download(
                new()
                {
                    bucket = settings.fileBucket,
                    fromPath = PathGameData.tutoVideoListFilename,
                    destPath = PathGameData.pathToTutoVideosList,
                    over = result =>
                    {
                        if (result == DownloadResult.Whole)
                            come();
                    },
                }
            );
    }

    void onNewProductListDownloaded(DownloadResult result)
    {
        if (result != DownloadResult.Whole)
        {
            Debugger.LogWarning($"List of scenarios NOT downloaded to {pathToNewProductList}");
            tellOfList(hasCome: false);
            return;
        }
        var products = load(pathToNewProductList);
        SystemUtil.deleteFile(pathToNewProductList);
        // If the downloaded list is empty, it is probably damaged. Using it would remove all scenarios from the store.
        if (products.Count == 0)
        {
            tellOfList(hasCome: false);
            return;
        }
        merge(products);
        forgetFailures();
        checkDownloadedProducts();
        updateProductsDownloadSize();
        tellOfList(hasCome: true);
        downloadThumbnails();
    }

    /// <summary>Whether there is a list of the scenarios in the store. It is missing only until it has been downloaded for the first
    /// time.</summary>
    public bool hasList => pProducts.Count > 0;

    public bool isListMissing => !hasList && couldNotFetchList;

    void tellOfList(bool hasCome)
    {
        couldNotFetchList = !hasCome;
        onProductListUpdatedEvent?.Invoke();
    }

    /// <summary>Removes the messages about failed downloads, so that the store offers these downloads again.</summary>
    public void forgetFailures() => pProducts.ForEach(product => product.hasFailed = false);

    void merge(List<StoreProduct> downloaded)
    {
        bool isFirst = pProducts.Count == 0;
        HashSet<StoreProduct> unseen = [.. pProducts];
        foreach (var product in downloaded.Where(product => product.id != "" && fitsDevice(product)))
        {
            if (pProducts.Find(known => known.id == product.id) is { } known)
            {
                known.merge(product);
                unseen.Remove(known);
            }
            else
            {
                known = product;
                // Ignores what the downloaded list says about the installed version, because the list cannot know what is installed at this
                // device.
                (known.installed, known.localVersionNumber, known.dlSize) = (false, "", -1);
                if (!isFirst)
                    known.setJustAdded();
                pProducts.Add(known);
            }
            (known.available, known.removedFromSale) = (true, false);
            addStub(known);
        }
        foreach (var product in unseen)
            (product.available, product.removedFromSale) = (false, true);
    }

    /// <summary>Compares the list of scenarios with the folders on the disk, and corrects what the list says about installed
    /// versions.</summary>
    void checkDownloadedProducts()
    {
        foreach (var product in pProducts.Where(one => one is { type: StoreProductType.Scenario, dlState: StoreProductDLState.None }))
        {
            if (ScenarioFolders.folderName(product.name) is not { } name)
                continue;
            bool isWhole = ScenarioFolders.isWhole(name);
            // Takes the installed version from the scenario's folder, because the program may have ended before it could write it to the
            // list.
            if (isWhole && ScenarioFolders.installedVersion(name) is { } version)
                product.localVersionNumber = version;
            // If the version is unknown or the scenario is damaged, it counts as version 0, so that the store offers an update.
            if (product.installed ? !isWhole : isWhole && product.localVersionNumber == "")
                product.localVersionNumber = "0";
            // A folder that cannot be read is still treated as installed and not deleted. It may belong to the player, because
            // installations never leave an incomplete folder.
            product.installed = isWhole || product.installed && ScenarioFolders.exists(name);
        }
        save();
    }

    void updateProductsDownloadSize()
    {
        var asked = pProducts
            .Where(product => product.type == StoreProductType.Scenario)
            .DistinctBy(getProductURIPath)
            .ToDictionary(getProductURIPath);
        cloud.getDownloadSizes(settings.scenarioBucket, asked.Keys, sizes =>
        {
            foreach (var (path, size) in sizes)
            {
                asked[path].dlSize = (int)Math.Min(size, int.MaxValue);
                onProductChangedEvent?.Invoke(asked[path]);
            }
            save();
        });
    }

    void downloadThumbnails()
    {
        foreach (var product in pProducts)
        foreach (string name in thumbnails(product))
            if (PathGameData.pathToStoreThumbnail(name) is { Length: > 0 } path && !File.Exists(path))
                cloud.download(
                    new()
                    {
                        bucket = settings.scenarioBucket,
                        fromPath = $"{PathGameData.s3ServerThumbnailsFolder}/{product.name}/{name}",
                        destPath = path,
                        over = result =>
                        {
                            if (result == DownloadResult.Whole)
                                onProductChangedEvent?.Invoke(product);
                        },
                    }
                );
    }

    /// <summary>Returns the path of the scenario's archive on the server.</summary>
    public string getProductURIPath(StoreProduct product) =>
        $"{PathGameData.s3ServerScenariosFolder}/{PathGameData.storeArchive(product.name, settings.digestPrefix)}";
}
