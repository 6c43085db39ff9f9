namespace Orvane.Stage;

/// <summary>What the options page needs from the window and the display.</summary>
public interface IDisplay
{
    /// <summary>The sizes that the display can show, the largest first.</summary>
    IReadOnlyList<(int width, int height)> resolutions { get; }

    /// <summary>The size of the largest window that fits on the display.</summary>
    (int width, int height) room { get; }

    (int width, int height) size { get; }

    /// <summary>The size of the window when it was opened. The user may want to return to it, and it may not be one of the usual
    /// `resolutions`.</summary>
    (int width, int height) firstSize { get; }
    bool isFullScreen { get; }

    /// <summary>How many frames per second the display shows. 0 if that is not known.</summary>
    int refreshRate { get; }

    /// <summary>Changes the size of the window, or switches full screen. A window that would be too
    /// large for the display is made smaller, but keeps its proportions.</summary>
    void resize(int width, int height, bool fullScreen);
}
