namespace Orvane.Stage;

/// <summary>The window and its display, for the options.</summary>
public interface IDisplay
{
    /// <summary>The sizes that the display can show, the largest first.</summary>
    IReadOnlyList<(int width, int height)> resolutions { get; }

    /// <summary>The size of the largest window that fits on the display.</summary>
    (int width, int height) room { get; }

    (int width, int height) size { get; }

    /// <summary>The size that the window had when it opened. It may be missing in `resolutions`.</summary>
    (int width, int height) firstSize { get; }
    bool isFullScreen { get; }

    /// <summary>Frames per second, or 0 if unknown.</summary>
    int refreshRate { get; }

    /// <summary>Changes the size of the window, or switches full screen. A window that would be too
    /// large for the display is made smaller, but keeps its proportions.</summary>
    void resize(int width, int height, bool fullScreen);
}
