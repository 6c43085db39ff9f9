using System.Net.Http.Headers;
using System.Text;
using Amazon.Runtime;

namespace Orvane.App;

/// <summary>Gets temporary access to the server without an account. For this, the identity service returns an identity, and then keys for
/// it that are valid only for some time.</summary>
sealed class IdentityCredentials(string address, string pool) : RefreshingAWSCredentials
{
    static readonly HttpClient client = new() { Timeout = TimeSpan.FromSeconds(20) };
    string identity = "";

    protected override CredentialsRefreshState GenerateNewCredentials() => GenerateNewCredentialsAsync().GetAwaiter().GetResult();

    protected override async Task<CredentialsRefreshState> GenerateNewCredentialsAsync()
    {
        if (identity == "")
            identity = text(await ask("GetId", "IdentityPoolId", pool), "IdentityId");
        var answer = await ask("GetCredentialsForIdentity", "IdentityId", identity);
        var keys = ParserUtil.getFromDict<Dictionary<string, object?>>(answer, "Credentials", []);
        return new(
            new(text(keys, "AccessKeyId"), text(keys, "SecretKey"), text(keys, "SessionToken")),
            DateTime.UnixEpoch.AddSeconds(ParserUtil.getDoubleFromDict(keys, "Expiration", 0))
        );
    }

    async Task<Dictionary<string, object?>> ask(string operation, string key, string value)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, address)
        {
            Content = new StringContent(ParserUtil.encode(new() { [key] = value }), Encoding.UTF8),
        };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/x-amz-json-1.1");
        request.Headers.Add("X-Amz-Target", "AWSCognitoIdentityService." + operation);
        using var answer = await client.SendAsync(request);
        answer.EnsureSuccessStatusCode();
        return ParserUtil.load(await answer.Content.ReadAsByteArrayAsync()) ?? [];
    }

    static string text(Dictionary<string, object?> record, string key) =>
        ParserUtil.getStringFromDict(record, key, "") is { Length: > 0 } found
            ? found
            : throw new HttpRequestException($"The identity service gives no {key}.");
}
