namespace Orvane.Rules;

/// <summary>A log on the screen for developers. It shows what computer players plan and which paths were found. Outside
/// debug mode the lines are dropped.</summary>
public static class GLV
{
    /// <summary>Shows the lines on the screen. It may be called from the thread on which a computer player plans.</summary>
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
