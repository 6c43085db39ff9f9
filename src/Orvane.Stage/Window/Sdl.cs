using System.Reflection;
using System.Runtime.InteropServices;

namespace Orvane.Stage;

/// <summary>Calls of the window library that the game framework does not offer: single events of the mouse, the clipboard, and the free
/// room on the display.</summary>
static partial class Sdl
{
    const string library = "SDL2";

    public const uint mouseMoved = 0x400,
        mouseDown = 0x401,
        mouseUp = 0x402,
        mouseWheel = 0x403,
        keyDown = 0x300,
        keyUp = 0x301,
        letters = 0x303,
        windowChanged = 0x200;
    public const byte pointerLeft = 11,
        focusLost = 13,
        shown = 1,
        exposed = 3,
        minimized = 7,
        maximized = 8,
        restored = 9;

    /// <summary>The name of the window library's file on Windows, macOS and Linux.</summary>
    internal const string windowsFile = "SDL2.dll",
        macFile = "libSDL2-2.0.0.dylib",
        linuxFile = "libSDL2-2.0.so.0";

    static Sdl() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly, load);

    static nint load(string name, Assembly assembly, DllImportSearchPath? _) =>
        name != library
            ? 0
            : NativeLibrary.Load(
                OperatingSystem.IsWindows() ? windowsFile
                    : OperatingSystem.IsMacOS() ? macFile
                    : linuxFile,
                assembly,
                null
            );

    /// <summary>An event of the window library. The fields are right only for events of the mouse and the window. Other events use the same
    /// memory for other values.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 56)]
    public struct Event
    {
        [FieldOffset(0)]
        public uint type;

        [FieldOffset(12)]
        public byte change;

        [FieldOffset(16)]
        public byte button;

        [FieldOffset(20)]
        public int x;

        [FieldOffset(24)]
        public int y;

        [FieldOffset(20)]
        public int wheelY;

        [FieldOffset(32)]
        public float wheelExactY;
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int Watch(nint data, ref Event happened);

    [LibraryImport(library, EntryPoint = "SDL_GetCurrentVideoDriver")]
    private static partial nint getDriver();

    /// <summary>Whether the user can see the window. If the computer has no display, the library draws into memory. The game accepts that
    /// only if the user has asked for it with the variable SDL_VIDEODRIVER.</summary>
    public static bool isSeen =>
        Marshal.PtrToStringUTF8(getDriver()) is not (null or "offscreen" or "dummy" or "evdev")
        || Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is { Length: > 0 };

    [StructLayout(LayoutKind.Sequential)]
    struct DisplayMode
    {
        public uint format;
        public int width,
            height,
            refreshRate;
        public nint data;
    }

    [LibraryImport(library, EntryPoint = "SDL_GetCurrentDisplayMode")]
    private static partial int getDisplayMode(int display, out DisplayMode mode);

    public static int refreshRate => getDisplayMode(0, out var mode) == 0 ? mode.refreshRate : 0;

    [StructLayout(LayoutKind.Sequential)]
    public struct Rectangle
    {
        public int x,
            y,
            width,
            height;
    }

    /// <summary>Receives the operating system's handle of a window. The structure is larger than Windows needs, because the library always
    /// fills the size that the largest system needs.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 128)]
    struct WindowInfo
    {
        [FieldOffset(0)]
        public byte major;

        [FieldOffset(8)]
        public nint handle;
    }

    [LibraryImport(library, EntryPoint = "SDL_GetWindowWMInfo")]
    private static partial int getWindowInfo(nint window, ref WindowInfo info);

    /// <summary>Returns the number that Windows uses for the window, its handle. 0 if there is none.</summary>
    public static nint windowsHandle(nint window)
    {
        WindowInfo info = new() { major = 2 };
        return getWindowInfo(window, ref info) != 0 ? info.handle : 0;
    }

    [LibraryImport(library, EntryPoint = "SDL_GetWindowDisplayIndex")]
    private static partial int getDisplay(nint window);

    [LibraryImport(library, EntryPoint = "SDL_GetDisplayUsableBounds")]
    private static partial int getRoom(int display, out Rectangle room);

    [LibraryImport(library, EntryPoint = "SDL_GetWindowBordersSize")]
    private static partial int getFrame(nint window, out int top, out int left, out int bottom, out int right);

    /// <summary>Returns the part of the display that the window can use. Task bars and the window's own frame are not included. Null if
    /// that is not known.</summary>
    public static Rectangle? roomFor(nint window)
    {
        if (getRoom(Math.Max(0, getDisplay(window)), out var room) != 0)
            return null;
        // On some systems, the size of the window's frame is not known before the window is visible. It counts as 0 then.
        if (getFrame(window, out int top, out int left, out int bottom, out int right) != 0)
            top = left = bottom = right = 0;
        return new()
        {
            x = room.x + left,
            y = room.y + top,
            width = room.width - left - right,
            height = room.height - top - bottom,
        };
    }

    [LibraryImport(library, EntryPoint = "SDL_AddEventWatch")]
    public static partial void addWatch(nint watch, nint data);

    [LibraryImport(library, EntryPoint = "SDL_DelEventWatch")]
    public static partial void removeWatch(nint watch, nint data);

    /// <summary>Makes the library collect new events. Needed only while the usual loop of the window is not running.</summary>
    [LibraryImport(library, EntryPoint = "SDL_PumpEvents")]
    public static partial void pump();

    [LibraryImport(library, EntryPoint = "SDL_ShowWindow")]
    public static partial void show(nint window);

    [LibraryImport(library, EntryPoint = "SDL_SetWindowMinimumSize")]
    public static partial void setLeastSize(nint window, int width, int height);

    [LibraryImport(library, EntryPoint = "SDL_SetClipboardText", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setClipboard(string text);

    [LibraryImport(library, EntryPoint = "SDL_GetClipboardText")]
    private static partial nint getClipboard();

    [LibraryImport(library, EntryPoint = "SDL_free")]
    private static partial void free(nint memory);

    public sealed class Clipboard : IClipboard
    {
        public string text
        {
            get
            {
                nint memory = getClipboard();
                if (memory == 0)
                    return "";
                string found = Marshal.PtrToStringUTF8(memory) ?? "";
                free(memory);
                return found;
            }
            set => setClipboard(value);
        }
    }
}
