namespace Orvane.App;

// Reads and writes the data of a product. They have the same format in the downloaded list and in the copy at this device, but only that
// copy says which version is installed.
partial class StoreProduct
{
    public bool fromDictionary(Dictionary<string, object?>? dict)
    {
        if (dict is not { Count: > 0 })
            return false;
        string text(string key, string known) => ParserUtil.getStringFromDict(dict, key, known);
        bool yes(string key, bool known) => ParserUtil.getBooleanFromDict(dict, key, known);
        int number(string key, int known) => ParserUtil.getInt32FromDict(dict, key, known);

        id = text("id", id);
        extraThumbnails = ParserUtil.getStringListFromDict(dict, "extraThumbnails", []);
        name = text("name", name);
        mainThumbnail = text("thumbnail", mainThumbnail);
        storeVersionNumber = text("version", storeVersionNumber);
        requiredRam = number("requiredRAMMB", requiredRam);
        localizedDescriptions = LanguageTexts.read(dict, "locaDescriptions") ?? localizedDescriptions;
        localizedNames = LanguageTexts.read(dict, "locaNames") ?? localizedNames;
        startYear = number("startYear", startYear);
        type = member("type", type, StoreProductType.Scenario);
        category = member("category", category, StoreProductCategory.Product_None);
        requiredSpace = ParserUtil.getFloatFromDict(dict, "mBytesSize", requiredSpace);
        localVersionNumber = text("localVersion", localVersionNumber);
        available = yes("availableInStore", available);
        publicScenario = yes("public", publicScenario);
        onSale = yes("onSale", onSale);
        dlSize = number("dlSizeMB", dlSize);
        removedFromSale = yes("removedFromSale", removedFromSale);
        installed = yes("installed", installed);
        dateAddedToCatalogue = date(dict.GetValueOrDefault("added")) ?? dateAddedToCatalogue;
        if (dict.GetValueOrDefault("subProducts") is List<object?> products)
            subProducts = [.. products.OfType<string>().Distinct()];
        return true;

        E member<E>(string key, E known, E usual)
            where E : struct, Enum =>
            !dict.TryGetValue(key, out object? value) ? known
            : Enum.TryParse(value as string, out E found) && Enum.IsDefined(found) ? found
            : usual;
    }

    /// <summary>Reads a date. Returns null if the date is not in the calendar, for example 30 February.</summary>
    static HistoricalDate? date(object? record)
    {
        if (record is not Dictionary<string, object?> fields)
            return null;
        try
        {
            HistoricalDate date = new();
            date.fromDictionary(fields);
            return date;
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> dict = new()
        {
            ["id"] = id,
            ["extraThumbnails"] = extraThumbnails.Count > 0 ? extraThumbnails : null,
            ["name"] = name,
            ["thumbnail"] = mainThumbnail,
            ["version"] = storeVersionNumber,
            ["requiredRAMMB"] = requiredRam,
        };
        if (localizedDescriptions is { Count: > 0 })
            dict["locaDescriptions"] = texts(localizedDescriptions);
        if (localizedNames is { Count: > 0 })
            dict["locaNames"] = texts(localizedNames);
        dict["startYear"] = startYear;
        dict["type"] = type.ToString();
        dict["category"] = category.ToString();
        dict["mBytesSize"] = requiredSpace;
        dict["localVersion"] = localVersionNumber;
        dict["availableInStore"] = available;
        dict["public"] = publicScenario;
        dict["onSale"] = onSale;
        dict["dlSizeMB"] = dlSize;
        dict["removedFromSale"] = removedFromSale;
        dict["installed"] = installed;
        if (dateAddedToCatalogue != null)
            dict["added"] = dateAddedToCatalogue.toDictionary();
        return dict;
    }

    static Dictionary<string, object?> texts(Dictionary<SystemLanguage, string> texts) =>
        texts.ToDictionary(text => text.Key.ToString(), text => (object?)text.Value);

    /// <summary>Takes over the data of the product from a newer list. Keeps what only this device knows, such as the installed
    /// version.</summary>
    public void merge(StoreProduct? prod)
    {
        if (prod == null || prod.id != id)
            return;
        name = prod.name != "" ? prod.name : name;
        storeVersionNumber = prod.storeVersionNumber != "" ? prod.storeVersionNumber : storeVersionNumber;
        requiredRam = prod.requiredRam > 0 ? prod.requiredRam : requiredRam;
        extraThumbnails = prod.extraThumbnails.Count > 0 ? prod.extraThumbnails : extraThumbnails;
        mainThumbnail = prod.mainThumbnail != "" ? prod.mainThumbnail : mainThumbnail;
        localizedNames = prod.localizedNames ?? localizedNames;
        localizedDescriptions = prod.localizedDescriptions ?? localizedDescriptions;
        requiredSpace = prod.requiredSpace >= 0 ? prod.requiredSpace : requiredSpace;
        subProducts = prod.subProducts;
        startYear = prod.startYear != int.MinValue ? prod.startYear : startYear;
        category = prod.category != StoreProductCategory.Product_None ? prod.category : category;
        publicScenario = prod.publicScenario;
        onSale = prod.onSale;
    }
}
