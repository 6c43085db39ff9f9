namespace Orvane.Rules;

/// <summary>One text file per run, named after the first game of the run; later games go on in it. Logging never fails a caller.</summary>
public sealed class FLog
{
    public static FLog Instance { get; } = new();

    const string logMsg = "[    LOG    ]";
    const string exceptionMsg = "[ EXCEPTION ]";

    const int mostEarly = 500;

    readonly Lock oneAtATime = new();

    // What went wrong before there was a file is worth reading too.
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
