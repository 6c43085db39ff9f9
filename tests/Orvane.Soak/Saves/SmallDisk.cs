using System.Diagnostics;

namespace Orvane.Soak;

/// <summary>A disk of a few megabytes in memory, which the test can fill. Only processes that are started with `command` see it, and it is
/// gone when they end. Needs Linux, and the right to mount something in a namespace of one's own.</summary>
/// <param name="folder">Where the disk is.</param>
sealed class SmallDisk(string folder)
{
    const string size = "24m";

    static readonly string[] own = ["--user", "--map-root-user", "--mount"];

    /// <summary>Returns the words before a command that give it such a disk in this folder. Null when this system does not allow it.</summary>
    public static IReadOnlyList<string>? command(string folder)
    {
        string[] words = ["unshare", .. own, "sh", "-c", $"mount -t tmpfs -o size={size} orvane \"$0\" && exec \"$@\"", folder];
        try
        {
            using var trial = Process.Start(
                new ProcessStartInfo(words[0], [.. words[1..], "true"]) { RedirectStandardError = true, RedirectStandardOutput = true }
            )!;
            trial.WaitForExit();
            return trial.ExitCode == 0 ? words : null;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            return null;
        }
    }

    string ballast => Path.Combine(folder, "ballast");

    public bool isFull => File.Exists(ballast);

    /// <summary>Fills the disk until only this many bytes are free.</summary>
    public void fill(int free)
    {
        using FileStream file = new(ballast, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
        byte[] block = new byte[1 << 16];
        try
        {
            while (true)
                file.Write(block);
        }
        catch (IOException)
        {
            file.SetLength(Math.Max(0, file.Length - free));
        }
    }

    public void empty() => File.Delete(ballast);
}
