using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

/// <summary>The scenarios to download: which there are, which are installed, and what is on its way. All of it
/// happens on the thread that draws; transfers and installations work beside it and report there.</summary>
sealed partial class StoreManager
{
    // Each has a row in the store, and its size is asked for.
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

    /// <summary>Something about a product has changed: what it does, what it is called, whether its picture is there.</summary>
    public event Action<StoreProduct>? onProductChangedEvent;

    /// <summary>A new catalogue has come, or could not be fetched.</summary>
    public event Action? onProductListUpdatedEvent;

    /// <summary>A scenario was installed, brought up to date or deleted.</summary>
    public event Action<StoreProduct>? onScenariosChangedEvent;

    public bool exists => settings.hasStore;

    // What could never be installed is not offered.
    bool isShown(StoreProduct product) => (product.publicScenario || program.isTesting) && ScenarioFolders.folderName(product.name) != null;

    /// <summary>A new list, in the order wanted; what is alike keeps the order of the catalogue.</summary>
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

    /// <summary>None for a name that belongs to a built-in scenario.</summary>
    public StoreProduct? getProductFromName(string productName) =>
        ScenarioFolders.folderName(productName) == null ? null : pProducts.Find(product => product.name == productName);

    /// <summary>What the player knows a scenario by that is not installed.</summary>
    public string nameOf(string scenario) => getProductFromName(scenario)?.localizedName is { Length: > 0 } name ? name : L.str(scenario);

    /// <summary>The pictures that are there, the main one first.</summary>
    public static List<string> getThumbnailPaths(StoreProduct product) =>
        [.. thumbnails(product).Select(PathGameData.pathToStoreThumbnail).Where(File.Exists)];

    public static string? getMainThumbnail(StoreProduct product) =>
        PathGameData.pathToStoreThumbnail(product.mainThumbnail) is { Length: > 0 } path && File.Exists(path) ? path : null;

    static IEnumerable<string> thumbnails(StoreProduct product) =>
        product.extraThumbnails.Prepend(product.mainThumbnail).Where(name => SystemUtil.singleName(name) != null);

    /// <summary>Scenarios that could be installed stand in the menus beside the installed ones.</summary>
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
                // Only the newest counts, whichever worker comes first.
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
