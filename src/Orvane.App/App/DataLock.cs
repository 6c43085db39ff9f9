namespace Orvane.App;

/// <summary>Lets only one program at a time use a data folder. Two programs would delete each other's half-written saves.</summary>
sealed class DataLock : IDisposable
{
    readonly FileStream? held;

    /// <summary>Creates the lock. `held` is the lock file, which stays open while the program runs. The system releases it when the program
    /// ends, even after a crash, so the file need not be deleted.</summary>
    DataLock(FileStream? held) => this.held = held;

    /// <summary>Locks the data folder for this program. Null while another program uses the folder.</summary>
    public static DataLock? take()
    {
        try
        {
            Directory.CreateDirectory(PathGameData.dataRoot);
            return new(new(Path.Combine(PathGameData.dataRoot, ".running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // If the file is not locked but cannot be created, no program can write to this folder. So no lock is needed.
            return problem.HResult is 11 or 35 or unchecked((int)0x80070020) ? null : new(null);
        }
    }

    public void Dispose() => held?.Dispose();
}
