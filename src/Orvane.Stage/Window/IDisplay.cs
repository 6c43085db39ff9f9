namespace Orvane.Stage;

/// What the stage is shown on, as options need it.
public interface IDisplay
{
    /// Sizes that it can show, the largest first.
    IReadOnlyList<(int width, int height)> resolutions { get; }

    /// The largest window that nothing cuts off.
    (int width, int height) room { get; }

    (int width, int height) size { get; }
    bool isFullScreen { get; }

    /// Pictures a second; 0 when nobody knows.
    int refreshRate { get; }

    /// A window that is too large for the display becomes smaller, and keeps its shape.
    void resize(int width, int height, bool fullScreen);
}
