namespace Orvane.App;

/// <summary>A row on the page for a new war. It shows whether the chosen scenario is installed, with buttons to download or update
/// it.</summary>
sealed class ScenarioDownload : Row
{
    readonly Label storeMessage = new() { font = Cuts.row, stretch = Stretch.Width };
    readonly ProgressBar bar = new();
    readonly Button downloadButton,
        updateButton;
    StoreProduct? product;

    public ScenarioDownload(StoreManager store)
    {
        stretch = Stretch.Width;
        gap = 16;
        visible = false;
        downloadButton = new(Icons.path("save"), L.str("StoreProduct_Download"), () => store.offerDownload(product!).unawaited());
        updateButton = new(Icons.path("save"), L.str("StoreProduct_DoUpdate"), () => store.updateProduct(product!));
        children.Add([
            new Column
            {
                stretch = Stretch.Width,
                gap = 5,
                children = { storeMessage, bar },
            },
            downloadButton,
            updateButton,
        ]);
    }

    public void offer()
    {
        if (visible && downloadButton.visible)
            downloadButton.click();
    }

    public void show(StoreProduct? shown)
    {
        product = shown;
        visible =
            product
                is { installed: false }
                    or { updateAvailable: true }
                    or { removedFromSale: true }
                    or { dlState: not StoreProductDLState.None };
        if (product == null)
            return;
        bool isIdle = product.dlState == StoreProductDLState.None;
        storeMessage.text = product.status;
        bar.visible = product.dlState == StoreProductDLState.Downloading;
        bar.part = product.progress;
        downloadButton.visible = !product.installed && !product.removedFromSale;
        downloadButton.enabled = isIdle;
        updateButton.visible = product.updateAvailable && isIdle;
    }
}
