namespace Orvane.Rules;

/// <summary>Writes one log file for each run of the program. It is named after the first war of the run, and later wars are added to it.
/// Errors in logging never reach the caller.</summary>
public sealed class FLog
{
    public static FLog Instance { get; } = new();

    const string logMsg = "[    LOG    ]";
    const string exceptionMsg = "[ EXCEPTION ]";

    const int mostEarly = 500;

    readonly Lock oneAtATime = new();

    // Messages from before the file was created. They are written to it later.
    readonly Queue<string> early = [];
    StreamWriter? logFile;
    string lastFilename = "";

    public static string logDir => PathGameData.pathToGameLogDir;

    public bool createLogFile(string title)
    {
        lock (oneAtATime)
        {
            closeLogFile();
            bool again = lastFilename != "";
            if (!again)
            {
                var now = Clock.now;
                lastFilename = SystemUtil.safeFileName($"{title}_({now.Day}_{now.Month}_{now.Year}.{now.Hour}_{now.Minute}).txt");
            }
            return SystemUtil.tried(() =>
            {
                Directory.CreateDirectory(logDir);
                logFile = new StreamWriter(Path.Combine(logDir, lastFilename), append: again);
                while (early.TryDequeue(out string? message))
                    logFile.Write(message);
                logFile.Flush();
            });
        }
    }

    public void write(string message, bool cr)
    {
        if (cr)
            message += Environment.NewLine;
        lock (oneAtATime)
            if (logFile != null)
                SystemUtil.tried(() => logFile.Write(message));
            else
                keep(message);
    }

    void keep(string message)
    {
        if (early.Count == mostEarly)
            early.Dequeue();
        early.Enqueue(message);
    }

    public void log(string info, bool cr) => write(logMsg, info, cr);

    public void logEx(string info, bool cr) => write(exceptionMsg, info, cr);

    void write(string level, string info, bool cr)
    {
        write($"{level} : {info}", cr);
        flush();
    }

    public void flush()
    {
        lock (oneAtATime)
            SystemUtil.tried(() => logFile?.Flush());
    }

    public void closeLogFile()
    {
        lock (oneAtATime)
        {
            SystemUtil.tried(() => logFile?.Dispose());
            logFile = null;
        }
    }
}
