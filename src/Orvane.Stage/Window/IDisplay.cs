namespace Orvane.Stage;

/// <summary>What the stage is shown on, as options need it.</summary>
public interface IDisplay
{
    /// <summary>Sizes that it can show, the largest first.</summary>
    IReadOnlyList<(int width, int height)> resolutions { get; }

    /// <summary>The largest window that nothing cuts off.</summary>
    (int width, int height) room { get; }

    (int width, int height) size { get; }

    /// <summary>The window had it when it opened. The display's own sizes may not hold it.</summary>
    (int width, int height) firstSize { get; }
    bool isFullScreen { get; }

    /// <summary>Pictures a second; 0 when nobody knows.</summary>
    int refreshRate { get; }

    /// <summary>A window that is too large for the display becomes smaller, and keeps its shape.</summary>
    void resize(int width, int height, bool fullScreen);
}
