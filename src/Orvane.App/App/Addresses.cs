using System.Diagnostics;
using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

/// <summary>The web pages and mail addresses that the game opens, read from a settings file. Without an
/// address the feature is switched off.</summary>
/// <param name="opener">Opens an address with the system's program for it. False when there is none.</param>
sealed class Addresses(Func<string, bool> opener)
{
    readonly Dictionary<string, object?> all = ParserUtil.load(PathGameData.gameAddressesFile) ?? [];

    string named(string key) => ParserUtil.getStringFromDict(all, key, "");

    public string support => named("support") is { Length: > 0 } mail ? "mailto:" + mail : "";
    public string review => named("review");
    public string enginePrivacy => named("enginePrivacy");

    /// <summary>Opens a web page or a mail. Refuses everything else, because the system might start a program instead, and addresses may
    /// come from downloaded files.</summary>
    public void open(string address)
    {
        if (
            Uri.TryCreate(address, UriKind.Absolute, out var uri)
            && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps || address == support)
        )
            opener(uri.AbsoluteUri);
        else if (address != "")
            Debugger.LogWarning($"{address} is no address of a page.");
    }

    /// <summary>Opens the folder in the system's file browser. Returns false when the folder is missing or there is no file
    /// browser.</summary>
    public bool openFolder(string path)
    {
        Debugger.Log(path);
        return Directory.Exists(path) && opener(path);
    }

    public static bool openWithSystem(string address)
    {
        try
        {
            Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose();
            return true;
        }
        catch (Exception problem) when (problem is System.ComponentModel.Win32Exception or IOException or PlatformNotSupportedException)
        {
            Debugger.LogWarning($"{address} could not be opened: {problem.Message}");
            return false;
        }
    }
}
