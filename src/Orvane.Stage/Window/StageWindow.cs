using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Matrix3x2 = System.Numerics.Matrix3x2;
using Vector2 = System.Numerics.Vector2;

namespace Orvane.Stage;

/// <summary>Thrown when no window can be opened: there is no display, the display cannot be used for drawing, or a library is missing. The
/// message names the reason and what the user can do about it.</summary>
public sealed class NoDisplayException : Exception
{
    public NoDisplayException()
        : base(missingLibraries ?? "The game needs a display: start it from a desktop session, or with: xvfb-run -a ./play") { }

    public NoDisplayException(Exception problem)
        : base(missingLibraries ?? $"The game could not open its window: {problem.GetBaseException().Message}\n{remedy}", problem) { }

    // The libraries that every window needs on Linux, and their packages on Debian and Ubuntu.
    static readonly (string file, string package)[] libraries =
    [
        ("libX11.so.6", "libx11-6"),
        ("libXext.so.6", "libxext6"),
        ("libGL.so.1", "libgl1"),
    ];

    /// <summary>A message with the names of missing libraries and of the packages that contain them. Null if none is missing, or if there
    /// is no desktop on which a window could open.</summary>
    static string? missingLibraries
    {
        get
        {
            bool hasSession = OperatingSystem.IsLinux() && (isSet("DISPLAY") || isSet("WAYLAND_DISPLAY"));
            var missing = hasSession ? Array.FindAll(libraries, library => !NativeLibrary.TryLoad(library.file, out _)) : [];
            return missing.Length == 0
                ? null
                : $"The game cannot open its window without {string.Join(", ", missing.Select(library => library.file))}.\n"
                    + $"On Debian and Ubuntu: sudo apt-get install {string.Join(" ", missing.Select(library => library.package))}";
        }
    }

    static bool isSet(string variable) => Environment.GetEnvironmentVariable(variable) is { Length: > 0 };

    static string remedy =>
        OperatingSystem.IsLinux()
            ? "It needs OpenGL 3: install the graphics driver, or the package libgl1-mesa-dri (mesa-dri-drivers on some systems)."
        : OperatingSystem.IsWindows() ? "It needs OpenGL 3: install the newest graphics driver from the maker of your graphics card."
        : "It needs OpenGL 3.";
}

/// <summary>Shows a stage in a window, and passes on what the user does with mouse and keyboard.</summary>
public sealed partial class StageWindow : IDisplay, IDisposable
{
    const float longestFrame = .1f;

    readonly Host host;
    readonly FramePainter painter;
    Easel easel = null!;
    StageRoot stage;
    StageRoot? fittedStage;
    Point fitted;
    bool isShown;

    /// <summary>For how many more frames the size of the window is checked. Its frame and title bar may appear some frames later than the
    /// window itself, and need room too.</summary>
    int framesToFit;

    public StageWindow(StageRoot stage, string title = "", int width = 1600, int height = 900)
    {
        this.stage = stage;
        painter = new((Fonts)stage.fonts);
        try
        {
            host = open(this, width, height);
        }
        catch (Exception problem) when (problem is not (OutOfMemoryException or NoDisplayException))
        {
            throw new NoDisplayException(problem);
        }
        host.Window.Title = title;
        host.Window.AllowUserResizing = true;
        Sdl.setLeastSize(host.Window.Handle, least.width, least.height);
        if (OperatingSystem.IsWindows())
            WindowsDesktop.bringIcon(Sdl.windowsHandle(host.Window.Handle));
        // The room on the display is known only now that the window exists. So the window gets its final size here.
        resize((int)(width * systemScale), (int)(height * systemScale), fullScreen: false);
        firstSize = size;
        easel = new(host.GraphicsDevice);
        follow();
        fit();
    }

    /// <summary>Called when the user wants to close the window. If it returns false, the window stays open, for example because the game
    /// asks the player first.</summary>
    public Func<bool>? mayClose { get; set; }

    /// <summary>Called when an exception was thrown in a frame, for example after a click. If it returns true, the program continues with
    /// the next frame. Otherwise the program ends with this exception.</summary>
    public Func<Exception, bool>? survives { get; set; }

    PictureStore? pictures => stage.pictures as PictureStore;

    internal GraphicsDevice device => host.GraphicsDevice;

    /// <summary>Runs the program until the window is closed. If an exception is thrown in a frame and `survives` does not return true, this
    /// method throws it too.</summary>
    public void run() => host.Run();

    public void close() => host.leave();

    /// <summary>Shows another stage in this window. Used by tests, which draw many screens one after another.</summary>
    public void show(StageRoot next)
    {
        stage = next;
        stage.clipboard = new Sdl.Clipboard();
        fit();
    }

    /// <summary>Saves a picture of the stage. `times` is the factor by which it is larger than the window. Texts and shapes are drawn in
    /// that size, so they stay sharp.</summary>
    public void savePicture(string path, int times = 1)
    {
        int width = device.PresentationParameters.BackBufferWidth,
            height = device.PresentationParameters.BackBufferHeight;
        using var target = new RenderTarget2D(
            device,
            width,
            height,
            false,
            SurfaceFormat.Color,
            DepthFormat.None,
            Easel.samples,
            RenderTargetUsage.PreserveContents
        );
        byte[] tile = new byte[width * height * 4],
            whole = new byte[tile.Length * times * times];
        for (int down = 0; down < times; down++)
        for (int across = 0; across < times; across++)
        {
            var place = Matrix3x2.CreateScale(times) * Matrix3x2.CreateTranslation(-across * width, -down * height);
            paintAll(place);
            easel.draw(painter, target, Color.Black);
            device.SetRenderTarget(null);
            target.GetData(tile);
            for (int row = 0; row < height; row++)
                Buffer.BlockCopy(tile, row * width * 4, whole, ((down * height + row) * times + across) * width * 4, width * 4);
        }
        for (int i = 3; i < whole.Length; i += 4)
            whole[i] = 255;
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        Png.write(path, width * times, height * times, whole);
    }

    public void Dispose()
    {
        unfollow();
        easel.Dispose();
        host.Dispose();
    }

    /// <summary>Paints the stage again and again until all its pictures have been loaded.</summary>
    void paintAll(in Matrix3x2 place)
    {
        for (int tries = 0; tries < 500; tries++)
        {
            pictures?.update();
            paint(place, moves: false);
            if (pictures?.isComplete != false)
                return;
            Thread.Sleep(2);
        }
    }

    void paint(in Matrix3x2 place, bool moves)
    {
        isLost |= !moves;
        var size = device.PresentationParameters;
        painter.begin(size.BackBufferWidth, size.BackBufferHeight, moves);
        stage.draw(painter, place);
        painter.end();
    }

    /// <summary>Runs and draws a single frame. Used by tests, which do not call `run`.</summary>
    internal void turnAlone(float seconds)
    {
        Sdl.show(host.Window.Handle);
        Sdl.pump();
        turn(seconds);
        drawAlone();
    }

    /// <summary>Draws a frame and shows it in the window. The frame must be shown even if nobody sees it, because the graphics card frees
    /// unused memory only then.</summary>
    internal void drawAlone()
    {
        draw();
        device.Present();
    }

    /// <summary>Draws a frame if something has changed since the last one. Returns whether it was drawn.</summary>
    internal bool drawNews()
    {
        if (!hasNews())
            return false;
        show();
        device.Present();
        return true;
    }

    internal Vector2 corner => new(host.Window.Position.X, host.Window.Position.Y);

    internal void turn(float seconds)
    {
        if (!isShown)
            settle();
        if (framesToFit > 0)
        {
            framesToFit--;
            shrinkToRoom();
        }
        fit();
        pictures?.update();
        try
        {
            bring();
            stage.update(MathF.Min(seconds, longestFrame));
        }
        catch (Exception problem) when (problem is not OutOfMemoryException && survives?.Invoke(problem) == true) { }
        showPointer(seconds);
    }

    /// <summary>Whether the operating system may have lost the contents of the window. They are then drawn again, even if nothing has
    /// changed.</summary>
    volatile bool isLost = true;
    volatile bool isMinimized;

    bool hasNews()
    {
        if (isMinimized)
            return false;
        paint(Matrix3x2.Identity, moves: true);
        bool isLost = this.isLost;
        this.isLost = false;
        return painter.isNews() || isLost;
    }

    internal void draw()
    {
        paint(Matrix3x2.Identity, moves: true);
        show();
    }

    void show()
    {
        // Sets the size of the drawing area again for each frame, because some drivers do not notice a new size of the window otherwise.
        device.Viewport = new(0, 0, size.width, size.height);
        easel.draw(painter, null, Color.Black);
    }

    /// <summary>Called when the window has become visible. The size of its frame is known only now, so the window may have to become
    /// smaller.</summary>
    void settle()
    {
        isShown = true;
        shrinkToRoom();
        framesToFit = 60;
        // Shows an empty frame first. Some drivers draw the first frame in the size in which the window was created, and cut off the rest.
        device.Clear(Color.Black);
        device.Present();
    }

    void shrinkToRoom()
    {
        if (isFullScreen || fitting(size.width, size.height) == size)
            return;
        bool isFirst = size == firstSize;
        resize(size.width, size.height, fullScreen: false);
        if (isFirst)
            firstSize = size;
    }

    void fit()
    {
        var size = device.PresentationParameters;
        if (size.BackBufferWidth == fitted.X && size.BackBufferHeight == fitted.Y && fittedStage == stage)
            return;
        fitted = new(size.BackBufferWidth, size.BackBufferHeight);
        fittedStage = stage;
        stage.resize(size.BackBufferWidth, size.BackBufferHeight);
    }
}
