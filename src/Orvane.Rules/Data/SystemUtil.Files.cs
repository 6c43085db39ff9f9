using System.Security;
using System.Security.Cryptography;
using System.Text;

namespace Orvane.Rules;

/// <summary>Works with files and folders. Failures are logged instead of thrown, unless a comment says otherwise.</summary>
public static partial class SystemUtil
{
    /// <summary>Joins the parts of a path. Empty when the first or the second part is empty.</summary>
    public static string combinePath(string? p1, string? p2, string? p3 = null, string? p4 = null)
    {
        if (string.IsNullOrEmpty(p1) || string.IsNullOrEmpty(p2))
            return "";
        string path = Path.Combine(p1, p2);
        if (!string.IsNullOrEmpty(p4))
            return Path.Combine(path, Path.Combine(p3 ?? "", p4));
        return string.IsNullOrEmpty(p3) ? path : Path.Combine(path, p3);
    }

    /// <summary>The name if it can be that of a single file or folder, otherwise null. Names from
    /// received files must be checked here.</summary>
    public static string? singleName(string? name) =>
        string.IsNullOrWhiteSpace(name)
        || name is "." or ".."
        || name.Trim('.', ' ') == ""
        || name.Any(char.IsControl)
        || name.IndexOfAny(['/', '\\', ':']) >= 0
            ? null
            : name;

    /// <summary>The path of `name` inside the folder. Null when it leads out of the folder.</summary>
    public static string? pathInside(string? folder, string? name)
    {
        if (string.IsNullOrEmpty(folder) || string.IsNullOrEmpty(name) || name.Contains('\0'))
            return null;
        // Only some systems treat a backslash as a separator, but a name must be safe on all of them.
        string local = name.Replace('\\', '/');
        if (local.StartsWith('/') || local.Contains(':'))
            return null;
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        return Path.GetFullPath(Path.Combine(root, local)).StartsWith(root, StringComparison.Ordinal)
            ? Path.Combine(folder, PathGameData.convertPath(name))
            : null;
    }

    public static bool isSameOrInside(string folder, string? parent) =>
        !string.IsNullOrEmpty(parent)
        && (Path.GetFullPath(folder) + Path.DirectorySeparatorChar).StartsWith(
            Path.TrimEndingDirectorySeparator(Path.GetFullPath(parent)) + Path.DirectorySeparatorChar,
            StringComparison.Ordinal
        );

    /// <summary>Whether the disk is full, or the user has reached a storage limit.</summary>
    public static bool isDiskFull(Exception problem) =>
        problem.HResult is 28 or 122 or unchecked((int)0x80070070) or unchecked((int)0x80070027)
        || problem.InnerException is { } inner && isDiskFull(inner);

    /// <summary>Called before each change to the player's files, on any thread. A test uses this to copy the files, and so sees what would
    /// remain if the program were killed at this moment.</summary>
    public static Action? beforeChange { get; set; }

    const int tries = 20,
        pause = 50;

    /// <summary>Moves or deletes something. On Windows a virus scanner may lock new files for a moment, so the change is tried again for up
    /// to a second. Throws if it still fails, or at once if the disk is full.</summary>
    public static void insist(Action change) => insist(change, OperatingSystem.IsWindows() ? tries : 0);

    internal static void insist(Action change, int triesLeft)
    {
        beforeChange?.Invoke();
        while (true)
            try
            {
                change();
                return;
            }
            catch (Exception e) when (isHeld(e) && triesLeft-- > 0)
            {
                Thread.Sleep(pause);
            }

        static bool isHeld(Exception e) =>
            e is IOException or UnauthorizedAccessException
            && e is not (DirectoryNotFoundException or FileNotFoundException)
            && !isDiskFull(e);
    }

    public static void moveDir(string from, string to) => insist(() => Directory.Move(from, to));

    /// <summary>Replaces characters that some operating systems do not allow in the name of a file or folder.</summary>
    public static string safeFileName(string name) =>
        string.Concat(name.Select(c => "/\\:?*\"<>|".Contains(c) || char.IsControl(c) ? '_' : c));

    public static bool fileExists(string? path) => File.Exists(path);

    public static void createDir(string? path) => logged(() => Directory.CreateDirectory(path ?? ""));

    public static void deleteDir(string? path, bool recursive)
    {
        if (Directory.Exists(path))
            logged(() => insist(() => Directory.Delete(path, recursive)));
    }

    /// <summary>Copies a folder. Throws when the source is missing, or when a file exists that may not be overwritten.</summary>
    public static void copyDir(string source, string destination, bool copySubDirs, bool overwriteFiles, bool deleteDestFirst)
    {
        if (!Directory.Exists(source))
            throw new DirectoryNotFoundException("Source directory does not exist or could not be found: " + source);

        // The subfolders are listed before anything is created, because the destination may be inside the source.
        string[] folders = Directory.GetDirectories(source);
        if (deleteDestFirst)
            deleteDir(destination, recursive: true);
        if (!Directory.Exists(destination) && !logged(() => Directory.CreateDirectory(destination)))
            return;

        foreach (string file in Directory.GetFiles(source))
        {
            beforeChange?.Invoke();
            File.Copy(file, Path.Combine(destination, Path.GetFileName(file)), overwriteFiles);
        }
        if (copySubDirs)
            foreach (string folder in folders)
                copyDir(folder, Path.Combine(destination, Path.GetFileName(folder)), copySubDirs, overwriteFiles, deleteDestFirst);
    }

    public static List<DirectoryInfo>? getAllDirNameFromPath(string? path) =>
        listed("getAllDirNameFromPath", path, folder =>
            folder.EnumerateDirectories().OrderBy(one => one.Name, StringComparer.Ordinal).ToList()
        );

    static List<T>? listed<T>(string asked, string? path, Func<DirectoryInfo, List<T>> list)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        try
        {
            return list(new DirectoryInfo(path));
        }
        catch (Exception e) when (isSystemError(e))
        {
            Debugger.LogWarning($"[System Util - {asked}] Erreur : {e.Message}");
            return null;
        }
    }

    public static void deleteFile(string path) => tried(() => insist(() => File.Delete(path)));

    /// <summary>The SHA-1 hash of the text. Only used to name downloaded archives, not for security.</summary>
    public static string? hash(string? text) =>
        string.IsNullOrEmpty(text) ? null : Convert.ToHexString(SHA1.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Returns 0 for a character that players may not type into a file name.</summary>
    public static char validateCharForFilesystem(char c) => "\b\t\n\"'()*./:<>?[\\]^|".Contains(c) ? '\0' : c;

    /// <summary>Runs an action that may fail without a message, such as logging. False when it failed.</summary>
    internal static bool tried(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e) when (isSystemError(e))
        {
            return false;
        }
    }

    static bool logged(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e) when (isSystemError(e))
        {
            Debugger.LogException(e);
            return false;
        }
    }

    /// <summary>Whether the cause is the system (access, disk or an invalid path) and not a mistake in the program.</summary>
    internal static bool isSystemError(Exception e) =>
        e is IOException or UnauthorizedAccessException or SecurityException or ArgumentException or NotSupportedException;
}
