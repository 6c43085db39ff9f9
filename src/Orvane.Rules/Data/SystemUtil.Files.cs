using System.Security;
using System.Security.Cryptography;
using System.Text;

namespace Orvane.Rules;

/// <summary>Files and folders, joined and handled so that a failure is logged rather than raised, unless said otherwise.</summary>
public static partial class SystemUtil
{
    /// <summary>Empty when the first or second part is.</summary>
    public static string combinePath(string? p1, string? p2, string? p3 = null, string? p4 = null)
    {
        if (string.IsNullOrEmpty(p1) || string.IsNullOrEmpty(p2))
            return "";
        string path = Path.Combine(p1, p2);
        if (!string.IsNullOrEmpty(p4))
            return Path.Combine(path, Path.Combine(p3 ?? "", p4));
        return string.IsNullOrEmpty(p3) ? path : Path.Combine(path, p3);
    }

    /// <summary>The name when it names one file or folder inside another, else none. Names out of received files pass here.</summary>
    public static string? singleName(string? name) =>
        string.IsNullOrWhiteSpace(name)
        || name is "." or ".."
        || name.Trim('.', ' ') == ""
        || name.Any(char.IsControl)
        || name.IndexOfAny(['/', '\\', ':']) >= 0
            ? null
            : name;

    /// <summary>Where a name leads from a folder; none when it leads out of it.</summary>
    public static string? pathInside(string? folder, string? name)
    {
        if (string.IsNullOrEmpty(folder) || string.IsNullOrEmpty(name) || name.Contains('\0'))
            return null;
        // A backslash parts folders on some systems only; a name must be safe on all of them.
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

    /// <summary>Nothing more finds room on the disk, or the user may not fill more of it.</summary>
    public static bool isDiskFull(Exception problem) =>
        problem.HResult is 28 or 122 or unchecked((int)0x80070070) or unchecked((int)0x80070027)
        || problem.InnerException is { } inner && isDiskFull(inner);

    const int tries = 20,
        pause = 50;

    /// <summary>Under Windows a virus scanner may hold what was written a moment ago: a move or deletion that is refused then succeeds
    /// within a second. Where the disk is full, or the system never lets go, the error comes out as ever.</summary>
    public static void insist(Action change) => insist(change, OperatingSystem.IsWindows() ? tries : 0);

    internal static void insist(Action change, int triesLeft)
    {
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

    public static string safeFileName(string name) =>
        string.Concat(name.Select(c => c is '/' or '\\' or ':' || char.IsControl(c) ? '_' : c));

    public static bool fileExists(string? path) => File.Exists(path);

    public static void createDir(string? path) => logged(() => Directory.CreateDirectory(path ?? ""));

    public static void deleteDir(string? path, bool recursive)
    {
        if (Directory.Exists(path))
            logged(() => insist(() => Directory.Delete(path, recursive)));
    }

    /// <summary>A missing source, or a file that may not be overwritten, is raised.</summary>
    public static void copyDir(string source, string destination, bool copySubDirs, bool overwriteFiles, bool deleteDestFirst)
    {
        if (!Directory.Exists(source))
            throw new DirectoryNotFoundException("Source directory does not exist or could not be found: " + source);

        // Listed first: the destination may lie inside the source.
        string[] folders = Directory.GetDirectories(source);
        if (deleteDestFirst)
            deleteDir(destination, recursive: true);
        if (!Directory.Exists(destination) && !logged(() => Directory.CreateDirectory(destination)))
            return;

        foreach (string file in Directory.GetFiles(source))
            File.Copy(file, Path.Combine(destination, Path.GetFileName(file)), overwriteFiles);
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

    /// <summary>Names downloaded archives. No secret hangs on it.</summary>
    public static string? hash(string? text) =>
        string.IsNullOrEmpty(text) ? null : Convert.ToHexString(SHA1.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>0 for a character that a player may not type into a file name.</summary>
    public static char validateCharForFilesystem(char c) => "\b\t\n\"'()*./:<>?[\\]^|".Contains(c) ? '\0' : c;

    /// <summary>For what may fail without a word, as logging does.</summary>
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

    /// <summary>Access, disk or a bad path, rather than a mistake of ours.</summary>
    internal static bool isSystemError(Exception e) =>
        e is IOException or UnauthorizedAccessException or SecurityException or ArgumentException or NotSupportedException;
}
