namespace Orvane.App;

/// <summary>Where scenarios are fetched from. Any server will do that speaks the protocol of the usual object stores.</summary>
sealed record StoreSettings
{
    // Where the file of addresses names no others.
    const string amazonCognitoRegion = "eu-central-1",
        amazonS3Region = "eu-west-3",
        amazonS3DLCBucket = "com.kestrovane.zun.dlc.ios",
        amazonS3CommonBucket = "com.kestrovane.zun",
        // Without one requests are anonymous.
        amazonIdentityPoolId = "";

    /// <summary>Without one there is no store, and nothing is requested.</summary>
    public string address { get; init; } = "";
    public string region { get; init; } = amazonS3Region;

    /// <summary>The bucket stands in the path of a request rather than in the name of the server.</summary>
    public bool pathStyle { get; init; } = true;

    public string identityPool { get; init; } = amazonIdentityPoolId;
    public string identityAddress { get; init; } = "";

    public string scenarioBucket { get; init; } = amazonS3DLCBucket;

    public string fileBucket { get; init; } = amazonS3CommonBucket;

    /// <summary>Stands before a product's name when the name of its archive
    /// is made. The shelf must have been filled with the same.</summary>
    public string digestPrefix { get; init; } = "";

    /// <summary>So long a transfer may bring nothing.</summary>
    public TimeSpan patience { get; init; } = TimeSpan.FromSeconds(20);

    public bool hasStore => SystemUtil.currentPlatformHasStore && address != "";

    public static StoreSettings read()
    {
        var record = ParserUtil.getFromDict<Dictionary<string, object?>>(ParserUtil.load(PathGameData.gameAddressesFile), "store");
        StoreSettings usual = new();
        string text(string key, string usual) => ParserUtil.getStringFromDict(record, key, usual);
        string identityRegion = text("identityRegion", amazonCognitoRegion);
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
