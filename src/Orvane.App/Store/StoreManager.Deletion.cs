namespace Orvane.App;

// Deletes downloaded scenarios from this device.
partial class StoreManager
{
    // Ignores further clicks until the player has answered the question. Before it appears, all saves are searched for wars that need the
    // scenario, which may take some time.
    readonly OneAtATime deletion = new();

    public Task offerDeletion(StoreProduct product) =>
        deletion.run(async () =>
        {
            string question = L.str("StoreProduct_DeleteScenarioQuestion") + await warnOfLoss([product]);
            if (await program.alerts.showAlert(product.localizedName, question, MsBoxType.QUESTION, act: "Saves_Delete").answer)
                tellOfRemaining(deleteProduct(product) ? [] : [product]);
        });

    /// <summary>Deletes a scenario from this device. Returns false when that has failed.</summary>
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

    /// <summary>Returns warnings for the question whether to delete scenarios. They name saved wars that need them, and scenarios that
    /// could not be downloaded again because the store no longer has them.</summary>
    async Task<string> warnOfLoss(IEnumerable<StoreProduct> products)
    {
        List<StoreProduct> installed = [.. products.Where(product => product.installed)];
        string gone = string.Join(", ", installed.Where(product => product.removedFromSale).Select(one => one.localizedName)),
            wars = "";
        await program.worker(() => wars = SavedGames.warsOf(installed.ConvertAll(product => product.name), program.userProfile));
        return (wars == "" ? "" : "\n" + L.str("StoreProduct_NeededBy", wars))
            + (gone == "" ? "" : "\n" + L.str("StoreProduct_GoneForGood", gone));
    }

    void tellOfRemaining(IReadOnlyCollection<StoreProduct> products)
    {
        if (products.Count > 0)
            program.alerts.showAlert(
                L.str("StoreProduct_NotDeleted"),
                string.Join("\n", products.Select(product => product.localizedName)),
                MsBoxType.ERROR
            );
    }

    public Task forget() =>
        deletion.run(async () =>
        {
            string question = L.str("Store_DeleteAllQuestion") + await warnOfLoss(pProducts);
            if (await program.alerts.showAlert(L.str("Store_DeleteAll"), question, MsBoxType.QUESTION, act: "Saves_Delete").answer)
                tellOfRemaining(pProducts.FindAll(product => !deleteProduct(product)));
        });
}
