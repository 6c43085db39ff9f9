namespace Orvane.App;

/// <summary>The server from which scenarios are downloaded. Any server that supports the S3 protocol will do.</summary>
sealed record StoreSettings
{
    // These values are used when the file of addresses names no others.
    const string amazonCognitoRegion = "eu-central-1",
        amazonS3Region = "eu-west-3",
        amazonS3DLCBucket = "com.kestrovane.zun.dlc.ios",
        amazonS3CommonBucket = "com.kestrovane.zun",
        // Without a pool of identities, requests are anonymous.
        amazonIdentityPoolId = "";

    /// <summary>The address of the server. Without it there is no store, and nothing is requested.</summary>
    public string address { get; init; } = "";
    public string region { get; init; } = amazonS3Region;

    /// <summary>Whether the name of the bucket is part of the path of a request rather than of the server's name.</summary>
    public bool pathStyle { get; init; } = true;

    public string identityPool { get; init; } = amazonIdentityPoolId;
    public string identityAddress { get; init; } = "";

    public string scenarioBucket { get; init; } = amazonS3DLCBucket;

    public string fileBucket { get; init; } = amazonS3CommonBucket;

    /// <summary>The text that is added before a product's name when the name of its archive is computed. The archives in the store must
    /// have been packed with the same prefix.</summary>
    public string digestPrefix { get; init; } = "";

    /// <summary>How long a transfer may bring no data before it is given up.</summary>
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
