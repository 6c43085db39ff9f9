namespace Orvane.Rules;

/// <summary>Writes to the log file of this run of the program.</summary>
public static class LOG
{
    public static bool create(string title) => FLog.Instance.createLogFile(title);

    public static void log(string msg, LogType type = LogType.Log)
    {
        if (type is LogType.Error or LogType.Warning or LogType.Exception)
            FLog.Instance.logEx(msg, true);
        else
            FLog.Instance.log(msg, true);
    }
}
