using System.Diagnostics.CodeAnalysis;
using System.Net.Mail;

namespace Orvane.Rules;

public static class MailAddresses
{
    /// <summary>Whether this is a plain address at a host with a domain, without a display name.</summary>
    public static bool isValidEmail([NotNullWhen(true)] string? email) =>
        MailAddress.TryCreate(email, out var address)
        && address.Address == email
        && address.User != ""
        && address.Host.Contains('.')
        && !address.Host.EndsWith('.');
}
