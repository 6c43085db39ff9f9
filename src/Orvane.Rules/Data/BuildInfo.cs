using System.Reflection;

namespace Orvane.Rules;

/// <summary>Identifies the running program. Its build notes revision, date and version; a test or a tool has none.</summary>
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

    /// <summary>Eight digits of the source revision.</summary>
    public static string hash => noted[0];

    /// <summary>Day/month/year hours:minutes:seconds.</summary>
    public static string date => noted[1];

    /// <summary>Major number, a point, then year, month and day of the release.</summary>
    public static string dateVers => noted[2];
}
