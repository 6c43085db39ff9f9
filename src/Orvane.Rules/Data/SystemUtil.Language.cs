using System.Runtime.InteropServices;

namespace Orvane.Rules;

public static partial class SystemUtil
{
    /// <summary>The user's language. Asked of the system itself: the program runs without culture data, alike on every machine.</summary>
    public static SystemLanguage systemLanguage
    {
        get
        {
            string name = OperatingSystem.IsWindows()
                ? windowsLocale()
                : new[] { "LC_ALL", "LC_MESSAGES", "LANG" }
                    .Select(Environment.GetEnvironmentVariable)
                    .FirstOrDefault(one => !string.IsNullOrEmpty(one))
                    ?? "";
            return Languages.spokenIn(name);
        }
    }

    static string windowsLocale()
    {
        var name = new char[85];
        int length = GetUserDefaultLocaleName(name, name.Length);
        return length > 1 ? new string(name, 0, length - 1) : "";
    }

    [DllImport("kernel32.dll", CharSet = CharSet.Unicode)]
    static extern int GetUserDefaultLocaleName([Out] char[] localeName, int size);
}
