namespace Orvane.App;

/// <summary>One program at a time works in a data folder: two would take each other's half-written saves for rubbish.</summary>
sealed class DataLock : IDisposable
{
    readonly FileStream? held;

    /// <summary>The system lets go of it with the program, however that ends: the file may stay.</summary>
    DataLock(FileStream? held) => this.held = held;

    /// <summary>Null while another program is at work there.</summary>
    public static DataLock? take()
    {
        try
        {
            Directory.CreateDirectory(PathGameData.dataRoot);
            return new(new(Path.Combine(PathGameData.dataRoot, ".running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // Where no file can be made nobody writes a save either.
            return problem.HResult is 11 or 35 or unchecked((int)0x80070020) ? null : new(null);
        }
    }

    public void Dispose() => held?.Dispose();
}
