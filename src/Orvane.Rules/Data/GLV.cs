namespace Orvane.Rules;

/// <summary>What developers read on the screen while a war runs: who plans what,
/// and which ways were found. Outside debug mode nobody takes the lines.</summary>
public static class GLV
{
    /// <summary>The log on the screen. It may be called from the planner's thread.</summary>
    public static Action<LogType, string>? viewer { get; set; }

    public static bool isRead => SharedData.debugMode && viewer != null;

    public static void log(string msg) => write(LogType.Log, msg);

    public static void logError(string msg) => write(LogType.Error, msg);

    static void write(LogType type, string msg)
    {
        if (isRead)
            viewer!(type, msg);
    }
}
