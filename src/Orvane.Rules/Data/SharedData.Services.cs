namespace Orvane.Rules;

// The cloud behind the scenario store. Whoever runs one names it; without a name the store has nothing to offer.
public static partial class SharedData
{
    public const string amazonCognitoRegion = "eu-central-1";
    public const string amazonS3Region = "eu-west-3";

    public static string amazonIdentityPoolId => named("ORVANE_STORE_IDENTITY_POOL");
    public static string amazonS3DLCBucket => named("ORVANE_STORE_BUCKET");
    public static string amazonS3CommonBucket => named("ORVANE_COMMON_BUCKET");

    static string named(string variable) => Environment.GetEnvironmentVariable(variable) ?? "";
}
