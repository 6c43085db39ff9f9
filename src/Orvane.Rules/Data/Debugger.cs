namespace Orvane.Rules;

public enum LogType
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>Writes the log of the program to the standard error output and to the listeners of `written`.</summary>
public static class Debugger
{
    static readonly AsyncLocal<Action<LogType, string>?> listenerOfFlow = new();
    static Action<LogType, string>? listeners;

    /// <summary>Sends the log lines of the calling code and its tasks to `listener` only, for a test or a tool
    /// that reads them. Null ends this.</summary>
    public static void divert(Action<LogType, string>? listener) => listenerOfFlow.Value = listener;

    /// <summary>Raised for every log line, except those that are sent to a `listener` instead. The program writes them to its log
    /// file.</summary>
    public static event Action<LogType, string> written
    {
        add => listeners += value;
        remove => listeners -= value;
    }

    public static void Log(string? msg) => write(LogType.Log, msg);

    public static void LogWarning(string? msg) => write(LogType.Warning, msg);

    public static void LogError(string? msg) => write(LogType.Error, msg);

    public static void LogException(Exception e) => write(LogType.Exception, ExceptionDetails(e));

    public static string ExceptionDetails(Exception e) =>
        $"{e}\nInnerException: {e.InnerException}\nMessage: {e.Message}\nSource: {e.Source}"
        + $"\nStackTrace: {e.StackTrace}\nTargetSite: {e.TargetSite}";

    static void write(LogType type, string? msg)
    {
        if (listenerOfFlow.Value is { } reader)
        {
            reader(type, msg ?? "");
            return;
        }
        Console.Error.WriteLine(type == LogType.Log ? msg : $"{type}: {msg}");
        listeners?.Invoke(type, msg ?? "");
    }
}
