namespace Orvane.App;

/// <summary>The settings of the server from which scenarios are downloaded. Every server that supports the S3 protocol can be
/// used.</summary>
sealed record StoreSettings
{
    // The default settings of the server from which scenarios are downloaded. The game's file of server addresses can override them.
    const string amazonCognitoRegion = "eu-central-1",
        amazonS3Region = "eu-west-3",
        amazonS3DLCBucket = "com.kestrovane.zun.dlc.ios",
        amazonS3CommonBucket = "com.kestrovane.zun",
        // The id with which the game identifies itself to the server. Empty if the server needs none.
        amazonIdentityPoolId = "";

    /// <summary>The address of the server from which scenarios are downloaded. If it is empty, there is no store in the game.</summary>
    public string address { get; init; } = "";
    public string region { get; init; } = amazonS3Region;

    /// <summary>Whether requests name the bucket in their path. Otherwise it is a part of the server's name. Both forms are
    /// usual.</summary>
    public bool pathStyle { get; init; } = true;

    public string identityPool { get; init; } = amazonIdentityPoolId;
    public string identityAddress { get; init; } = "";

    public string scenarioBucket { get; init; } = amazonS3DLCBucket;

    public string fileBucket { get; init; } = amazonS3CommonBucket;

    /// <summary>A text that is used in the calculation of the names of archives in the store. It must be the same one with which the
    /// archives were packed.</summary>
    public string digestPrefix { get; init; } = "";

    /// <summary>How long the program waits for further data before it gives a download up.</summary>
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
