using System.Reflection;

namespace Orvane.Rules;

/// <summary>Identifies the running build; its texts are fixed when the program is built.</summary>
public static class BuildInfo
{
    /// <summary>Eight digits of the source revision.</summary>
    public static string hash { get; } = read("Hash", "00000000");

    /// <summary>Day/month/year hours:minutes:seconds.</summary>
    public static string date { get; } = read("Date", "");

    /// <summary>Major number, a point, then the release date as year, month and day.</summary>
    public static string dateVers { get; } = read("Version", "1.000000");

    static string read(string key, string unknown) => typeof(BuildInfo).Assembly
        .GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(entry => entry.Key == "Build" + key)?.Value is { Length: > 0 } text
        ? text : unknown;
}
