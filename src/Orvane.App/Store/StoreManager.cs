using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

/// <summary>Manages the scenarios of the store: which of them exist, which are installed, and which are being downloaded. Call its methods
/// only on the main thread. Slow work runs on other threads, which report back to the main thread.</summary>
sealed partial class StoreManager
{
    // The largest number of products in the store's list. It is limited because each of them needs a row in the store and a request to the
    // server.
    const int mostProducts = 2000;

    readonly GlobalManager program;
    readonly StoreSettings settings;
    readonly S3Manager cloud;
    readonly List<StoreProduct> pProducts;
    int saves;
    bool couldNotFetchList;

    public StoreManager(GlobalManager program, StoreSettings settings)
    {
        this.program = program;
        this.settings = settings;
        cloud = new(program.stage.loop, settings);
        ScenarioFolders.finish();
        pProducts = [.. load(PathGameData.pathToStoreProductList).Where(fitsDevice)];
        checkDownloadedProducts();
        takeUpReadied();
    }

    /// <summary>Raised when the state, the texts or the picture of a product have changed.</summary>
    public event Action<StoreProduct>? onProductChangedEvent;

    /// <summary>Raised when a new list of products has been downloaded, and also when that has failed.</summary>
    public event Action? onProductListUpdatedEvent;

    /// <summary>Raised when a scenario was installed, updated or deleted.</summary>
    public event Action<StoreProduct>? onScenariosChangedEvent;

    public bool exists => settings.hasStore;

    // Whether the store shows the product. Some are only for testers, and some have a name that cannot be used for a folder, so that they
    // could not be installed.
    bool isShown(StoreProduct product) => (product.publicScenario || program.isTesting) && ScenarioFolders.folderName(product.name) != null;

    /// <summary>Returns all products of a category in the given order. Products that are equal in this order keep the order of the store's
    /// list.</summary>
    public List<StoreProduct> getProducts(StoreSortType sortType, StoreProductCategory category)
    {
        var products = pProducts.Where(product => category == StoreProductCategory.Product_All || product.category == category);
        StringComparer names = StringComparer.CurrentCultureIgnoreCase;
        return
        [
            .. sortType switch
            {
                StoreSortType.Date => products.OrderBy(one => one.startYear).ThenBy(one => one.localizedName, names),
                StoreSortType.Name => products.OrderBy(one => one.localizedName, names),
                StoreSortType.Installed => products.OrderBy(one => !one.installed).ThenBy(one => one.startYear),
                StoreSortType.UpdateAvailable => products.OrderBy(one => !one.updateAvailable).ThenBy(one => one.startYear),
                StoreSortType.New => products.OrderBy(one => !(one.isNew || one.onSale)).ThenBy(one => one.startYear),
                _ => products,
            },
        ];
    }

    public List<StoreProduct> getPublicProducts(StoreSortType sortType, StoreProductCategory category) =>
        getProducts(sortType, category).FindAll(isShown);

    /// <summary>Returns the product with this name. Null if the store has none, or if it is a scenario that ships with the game.</summary>
    public StoreProduct? getProductFromName(string productName) =>
        ScenarioFolders.folderName(productName) == null ? null : pProducts.Find(product => product.name == productName);

    /// <summary>Returns the name of a scenario for the player, also when the scenario is not installed.</summary>
    public string nameOf(string scenario) => getProductFromName(scenario)?.localizedName is { Length: > 0 } name ? name : L.str(scenario);

    /// <summary>Returns a text about a scenario that is not installed. It names the scenario, and says that the store has it if that is
    /// so.</summary>
    public string aboutMissing(string scenario)
    {
        string text = L.str("Tooltip_Menu_ScenarioLoad_OriginalNotFound", nameOf(scenario));
        bool isOffered = exists && getProductFromName(scenario) is { removedFromSale: false } product && isShown(product);
        return isOffered ? $"{text}\n{L.str("Tooltip_Menu_ScenarioLoad_InStore", L.str("MainMenu_Store"))}" : text;
    }

    /// <summary>Returns the files of the scenario's pictures that have been downloaded. The main picture comes first.</summary>
    public static List<string> getThumbnailPaths(StoreProduct product) =>
        [.. thumbnails(product).Select(PathGameData.pathToStoreThumbnail).Where(File.Exists)];

    public static string? getMainThumbnail(StoreProduct product) =>
        PathGameData.pathToStoreThumbnail(product.mainThumbnail) is { Length: > 0 } path && File.Exists(path) ? path : null;

    static IEnumerable<string> thumbnails(StoreProduct product) =>
        product.extraThumbnails.Prepend(product.mainThumbnail).Where(name => SystemUtil.singleName(name) != null);

    /// <summary>Adds the scenarios of the store that are not installed to the list for a new war, so that players can download them from
    /// there.</summary>
    public void exportStubScenarios()
    {
        foreach (var product in pProducts)
            addStub(product);
    }

    void addStub(StoreProduct product)
    {
        if (product.type == StoreProductType.Scenario && isShown(product) && !product.installed)
            program.shelf.addStubScenario(product.name, product.startYear);
    }

    void save()
    {
        if (pProducts.Count == 0)
            return;
        Dictionary<string, object?> record = new() { ["products"] = pProducts.ConvertAll(product => (object?)product.toDictionary()) };
        int number = ++saves;
        program
            .worker(() =>
            {
                // Several threads may want to write the list at the same time. Only the newest version of it is written.
                lock (pProducts)
                    if (number == saves)
                        ParserUtil.save(record, PathGameData.pathToStoreProductList, force: true);
            })
            .unawaited();
    }

    static List<StoreProduct> load(string path)
    {
        List<StoreProduct> products = [];
        try
        {
            foreach (object? record in (ParserUtil.load(path)?.GetValueOrDefault("products") as List<object?> ?? []).Take(mostProducts))
            {
                StoreProduct product = new();
                if (product.fromDictionary(record as Dictionary<string, object?>))
                    products.Add(product);
            }
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Debugger.LogWarning($"The list of scenarios cannot be read: {problem.Message}");
        }
        return products;
    }

    static bool fitsDevice(StoreProduct product) => product.requiredRam <= SystemUtil.systemMemory;
}
