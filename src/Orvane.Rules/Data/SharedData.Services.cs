namespace Orvane.Rules;

// The cloud behind the scenario store, where the file of addresses names no other.
public static partial class SharedData
{
    public const string amazonCognitoRegion = "eu-central-1";
    public const string amazonS3Region = "eu-west-3";

    /// Without one requests are anonymous.
    public const string amazonIdentityPoolId = "";

    public const string amazonS3DLCBucket = "com.kestrovane.zun.dlc.ios";

    /// All but the scenarios.
    public const string amazonS3CommonBucket = "com.kestrovane.zun";
}
