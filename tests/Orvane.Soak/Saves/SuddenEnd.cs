using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Ends the program between two changes to its files, as if it were killed there. To do so it copies the device just before a
/// change. The program only notices at the end of the frame, but what it writes until then is lost.</summary>
sealed class SuddenEnd : IDisposable
{
    readonly string copy = Directory.CreateTempSubdirectory("orvane").FullName;
    Func<Device>? device;
    Device? found;
    int changesLeft;

    public SuddenEnd() => SystemUtil.beforeChange = count;

    /// <summary>Plans the end for the moment before this change to a file, counted from now.</summary>
    public void plan(int change, Func<Device> device) => (changesLeft, this.device) = (change, device);

    void count()
    {
        if (changesLeft == 0 || --changesLeft > 0)
            return;
        found = device!().copy();
        SystemUtil.copyDir(found.folder, copy, copySubDirs: true, overwriteFiles: true, deleteDestFirst: true);
    }

    /// <summary>Call this after each frame.</summary>
    public void look()
    {
        if (found != null)
            throw new ProgramKilled();
    }

    /// <summary>Gives the device the files that it had at the end of the program. Returns what must be found there.</summary>
    public Device restore()
    {
        var device = found!;
        found = null;
        SystemUtil.copyDir(copy, device.folder, copySubDirs: true, overwriteFiles: true, deleteDestFirst: true);
        return device;
    }

    public void Dispose()
    {
        SystemUtil.beforeChange = null;
        Directory.Delete(copy, recursive: true);
    }
}

sealed class ProgramKilled : Exception;
