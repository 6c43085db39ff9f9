using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace Orvane.Stage;

/// <summary>Functions of the operating system that exist only in Windows.</summary>
[SupportedOSPlatform("windows")]
static partial class WindowsDesktop
{
    const int ofProgram = 32512, // where the build puts the program's icon
        isIcon = 1,
        setIcon = 0x80,
        largeWidth = 11,
        smallWidth = 49,
        usualDpi = 96;

    /// <summary>The scale that the user has set for all texts and windows in the settings of Windows. 1 is the usual size.</summary>
    public static float scale => GetDpiForSystem() / (float)usualDpi;

    /// <summary>Sets the icons of the window and of the task bar. The program's file contains a drawing for each of these two sizes. The
    /// window library would use only one of them and shrink it.</summary>
    public static void bringIcon(nint window)
    {
        for (int kind = 0; kind < 2; kind++)
        {
            int size = GetSystemMetrics(kind == 0 ? smallWidth : largeWidth);
            nint icon = LoadImageW(GetModuleHandleW(0), ofProgram, isIcon, size, size, 0);
            if (icon != 0)
                SendMessageW(window, setIcon, kind, icon);
        }
    }

    [LibraryImport("user32.dll")]
    private static partial uint GetDpiForSystem();

    [LibraryImport("user32.dll")]
    private static partial int GetSystemMetrics(int what);

    [LibraryImport("kernel32.dll")]
    private static partial nint GetModuleHandleW(nint name);

    [LibraryImport("user32.dll")]
    private static partial nint LoadImageW(nint module, nint name, uint kind, int width, int height, uint how);

    [LibraryImport("user32.dll")]
    private static partial nint SendMessageW(nint window, uint message, nint kind, nint icon);
}
