using System.Diagnostics.CodeAnalysis;
using System.Net.Mail;

namespace Orvane.Rules;

public static class MailAddresses
{
    /// <summary>A plain address of somebody at a host with a domain; no display name around it.</summary>
    public static bool isValidEmail([NotNullWhen(true)] string? email) =>
        MailAddress.TryCreate(email, out var address)
        && address.Address == email
        && address.User != ""
        && address.Host.Contains('.')
        && !address.Host.EndsWith('.');
}
