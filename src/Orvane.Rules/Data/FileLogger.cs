namespace Orvane.Rules;

/// <summary>A text file for developers. It exists only in debug mode.</summary>
public sealed class FileLogger
{
    readonly Lock oneAtATime = new();
    StreamWriter? file;

    public string pPathFilename { get; } = "";

    public FileLogger(string path, string filename)
    {
        if (!SharedData.debugMode)
            return;
        SystemUtil.createDir(path);
        pPathFilename = SystemUtil.combinePath(path, filename);
        try
        {
            file = new StreamWriter(pPathFilename, append: false);
        }
        catch (Exception e) when (SystemUtil.isSystemError(e))
        {
            file = null;
        }
    }

    public bool isOpen => file != null;

    public void write(string? info, bool cr = true)
    {
        lock (oneAtATime)
            try
            {
                file?.Write(info);
                if (cr)
                    file?.WriteLine();
            }
            catch (IOException) { } // a full disk must not stop a battle
    }

    public void closeLogFile()
    {
        lock (oneAtATime)
        {
            try
            {
                file?.Dispose();
            }
            catch (IOException) { }
            file = null;
        }
    }
}
