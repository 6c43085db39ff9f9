namespace Orvane.Rules;

public enum LogType
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>The console log. Lines go to the standard error output, and to whoever listens.</summary>
public static class Debugger
{
    static readonly AsyncLocal<Action<LogType, string>?> listenerOfFlow = new();
    static Action<LogType, string>? listeners;

    /// <summary>Takes the lines of the calling flow away from the console, for a test or a tool that reads them.</summary>
    public static void divert(Action<LogType, string>? listener) => listenerOfFlow.Value = listener;

    /// <summary>Also tells every line of the program to the game's own log window.</summary>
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
