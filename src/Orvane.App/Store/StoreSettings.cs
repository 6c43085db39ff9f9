namespace Orvane.App;

/// Where scenarios are fetched from. Any server will do that speaks the protocol of the usual object stores.
sealed record StoreSettings
{
    /// Without one there is no store, and nothing is requested.
    public string address { get; init; } = "";
    public string region { get; init; } = SharedData.amazonS3Region;

    /// The bucket stands in the path of a request rather than in the name of the server.
    public bool pathStyle { get; init; } = true;

    public string identityPool { get; init; } = SharedData.amazonIdentityPoolId;
    public string identityAddress { get; init; } = "";

    public string scenarioBucket { get; init; } = SharedData.amazonS3DLCBucket;

    public string fileBucket { get; init; } = SharedData.amazonS3CommonBucket;

    /// Stands before a product's name when the name of its archive is made. The shelf must have been filled with the same.
    public string digestPrefix { get; init; } = "";

    /// So long a transfer may bring nothing.
    public TimeSpan patience { get; init; } = TimeSpan.FromSeconds(20);

    public bool hasStore => SystemUtil.currentPlatformHasStore && address != "";

    public static StoreSettings read()
    {
        var record = ParserUtil.getFromDict<Dictionary<string, object?>>(ParserUtil.load(PathGameData.gameAddressesFile), "store");
        StoreSettings usual = new();
        string text(string key, string usual) => ParserUtil.getStringFromDict(record, key, usual);
        string identityRegion = text("identityRegion", SharedData.amazonCognitoRegion);
        return usual with
        {
            address = text("address", ""),
            region = text("region", usual.region),
            pathStyle = ParserUtil.getBooleanFromDict(record, "pathStyle", usual.pathStyle),
            identityPool = text("identityPool", usual.identityPool),
            identityAddress = $"https://cognito-identity.{identityRegion}.amazonaws.com/",
            scenarioBucket = text("scenarioBucket", usual.scenarioBucket),
            fileBucket = text("fileBucket", usual.fileBucket),
            digestPrefix = text("digestPrefix", ""),
        };
    }
}
