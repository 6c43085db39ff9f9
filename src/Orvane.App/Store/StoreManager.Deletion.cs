namespace Orvane.App;

// Downloaded scenarios are taken off this device again.
partial class StoreManager
{
    public async Task offerDeletion(StoreProduct product)
    {
        string question = L.str("StoreProduct_DeleteScenarioQuestion") + warnOfLoss([product]);
        if (await program.alerts.showAlert(product.localizedName, question, MsBoxType.QUESTION, act: "Saves_Delete").answer)
            tellOfRemaining(deleteProduct(product) ? [] : [product]);
    }

    /// <summary>False when it is still there.</summary>
    public bool deleteProduct(StoreProduct product)
    {
        if (
            !product.installed
            || product.dlState != StoreProductDLState.None
            || ScenarioFolders.folderName(product.name) is not { } name
            || isPlayed(name)
            || !ScenarioFolders.delete(name)
        )
            return !product.installed;
        (product.installed, product.localVersionNumber, product.hasFailed) = (false, "", false);
        save();
        program.shelf.removeAvailableScenario(name);
        addStub(product);
        onProductChangedEvent?.Invoke(product);
        onScenariosChangedEvent?.Invoke(product);
        return true;
    }

    /// <summary>Of what the shelf holds no more there is only the copy on this device.</summary>
    static string warnOfLoss(IEnumerable<StoreProduct> products) =>
        string.Join(", ", products.Where(product => product is { installed: true, removedFromSale: true }).Select(one => one.localizedName))
            is { Length: > 0 } names
            ? "\n" + L.str("StoreProduct_GoneForGood", names)
            : "";

    void tellOfRemaining(IReadOnlyCollection<StoreProduct> products)
    {
        if (products.Count > 0)
            program.alerts.showAlert(
                L.str("StoreProduct_NotDeleted"),
                string.Join("\n", products.Select(product => product.localizedName)),
                MsBoxType.ERROR
            );
    }

    public async Task forget()
    {
        if (
            !await program
                .alerts.showAlert(
                    L.str("Store_DeleteAll"),
                    L.str("Store_DeleteAllQuestion") + warnOfLoss(pProducts),
                    MsBoxType.QUESTION,
                    act: "Saves_Delete"
                )
                .answer
        )
            return;
        tellOfRemaining(pProducts.FindAll(product => !deleteProduct(product)));
    }
}
