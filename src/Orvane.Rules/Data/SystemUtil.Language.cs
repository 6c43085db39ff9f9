using System.Runtime.InteropServices;

namespace Orvane.Rules;

public static partial class SystemUtil
{
    /// <summary>The user's language. The system itself is asked, because the program runs without culture data.</summary>
    public static SystemLanguage systemLanguage
    {
        get
        {
            string name = OperatingSystem.IsWindows()
                ? windowsLanguage()
                : new[] { "LC_ALL", "LC_MESSAGES", "LANG" }
                    .Select(Environment.GetEnvironmentVariable)
                    .FirstOrDefault(one => !string.IsNullOrEmpty(one))
                    ?? "";
            return Languages.spokenIn(name);
        }
    }

    /// <summary>The language of menus and buttons. Dates and numbers may follow the customs of another country.</summary>
    static string windowsLanguage()
    {
        var name = new char[85];
        int length = LCIDToLocaleName(GetUserDefaultUILanguage(), name, name.Length, 0);
        return length > 1 ? new string(name, 0, length - 1) : "";
    }

    [DllImport("kernel32.dll")]
    static extern ushort GetUserDefaultUILanguage();

    [DllImport("kernel32.dll", CharSet = CharSet.Unicode)]
    static extern int LCIDToLocaleName(uint language, [Out] char[] localeName, int size, uint flags);
}
