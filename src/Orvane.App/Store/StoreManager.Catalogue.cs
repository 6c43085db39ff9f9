using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

// The catalogue of the store is fetched whenever the main menu opens, and laid over the one that this device knows.
partial class StoreManager
{
    // A file of its own: this device's catalogue alone knows what is installed.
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

    /// <summary>The films that teach the game. Told only when a new list has come.</summary>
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
        // Rather than taking every scenario off the shelf for a damaged list.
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

    /// <summary>Before the first one has come nobody knows what the shelf holds.</summary>
    public bool hasList => pProducts.Count > 0;

    public bool isListMissing => !hasList && couldNotFetchList;

    void tellOfList(bool hasCome)
    {
        couldNotFetchList = !hasCome;
        onProductListUpdatedEvent?.Invoke();
    }

    /// <summary>Whoever comes back wants to know what can be done now.</summary>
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
                // What is installed here only this device knows.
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

    /// <summary>Brings the catalogue and the folders together again, after whatever has happened to either.</summary>
    void checkDownloadedProducts()
    {
        foreach (var product in pProducts.Where(one => one is { type: StoreProductType.Scenario, dlState: StoreProductDLState.None }))
        {
            if (ScenarioFolders.folderName(product.name) is not { } name)
                continue;
            bool isWhole = ScenarioFolders.isWhole(name);
            // The last run may have ended before it could note what it had installed.
            if (isWhole && ScenarioFolders.installedVersion(name) is { } version)
                product.localVersionNumber = version;
            // Nobody knows which version it is, or the disk has damaged it: it can be brought up to date.
            if (product.installed ? !isWhole : isWhole && product.localVersionNumber == "")
                product.localVersionNumber = "0";
            // A folder that cannot be read is left alone: no installation of ours ends like that, so it may be the player's own.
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
                asked[path].dlSize = (int)Math.Min(size, int.MaxValue);
            save();
            onProductListUpdatedEvent?.Invoke();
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

    /// <summary>Where the product's archive lies on the shelf.</summary>
    public string getProductURIPath(StoreProduct product) =>
        $"{PathGameData.s3ServerScenariosFolder}/{PathGameData.storeArchive(product.name, settings.digestPrefix)}";
}
