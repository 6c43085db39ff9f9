using System.Reflection;

namespace Orvane.Rules;

/// <summary>The version of the running program. The build stores it in the program. Tests and tools
/// have none and show placeholders.</summary>
public static class BuildInfo
{
    static readonly string[] noted = Assembly
        .GetEntryAssembly()
        ?.GetCustomAttributes<AssemblyMetadataAttribute>()
        .FirstOrDefault(entry => entry.Key == "Build")
        ?.Value?.Split('+')
        is [var hash, var date, var version]
        ? [hash, date, version]
        : ["00000000", "01/01/0001 00:00:00", "1.000101"];

    /// <summary>The first eight digits of the source revision.</summary>
    public static string hash => noted[0];

    /// <summary>Day/month/year hours:minutes:seconds of the build.</summary>
    public static string date => noted[1];

    /// <summary>The major version, a point, then year, month and day of the release.</summary>
    public static string dateVers => noted[2];
}
