using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Simulates that the program is killed between two changes to its files. Just before the planned change, it copies the files of
/// the device. The program itself runs on until the end of the frame, but then the device gets the copied files back, so everything that
/// was written after the copy is lost.</summary>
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

    /// <summary>Throws `ProgramKilled` if the planned end has come. Call this after each frame.</summary>
    public void look()
    {
        if (found != null)
            throw new ProgramKilled();
    }

    /// <summary>Gives the device back the files that it had when the program was killed. Returns the device with the states that its saves
    /// must contain.</summary>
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
