using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Orvane.Stage;

public sealed partial class StageWindow
{
    /// <summary>The factor by which the window is larger if the user has set a larger scale in Windows. All texts in it become larger too.
    /// Other systems do this themselves.</summary>
    static readonly float systemScale = OperatingSystem.IsWindows() ? WindowsDesktop.scale : 1;

    /// <summary>The smallest size that the user can give the window, because texts would not be readable in a smaller one. If the display
    /// itself is smaller, its size is the limit.</summary>
    (int width, int height) least => (Math.Min((int)(960 * systemScale), room.width), Math.Min((int)(540 * systemScale), room.height));

    public IReadOnlyList<(int width, int height)> resolutions =>
        [
            .. device
                .Adapter.SupportedDisplayModes.Select(mode => (mode.Width, mode.Height))
                .Distinct()
                .Where(size => size.Width >= least.width && size.Height >= least.height)
                .OrderByDescending(size => size),
        ];

    public bool isFullScreen => host.manager.IsFullScreen;

    public (int width, int height) size => (device.PresentationParameters.BackBufferWidth, device.PresentationParameters.BackBufferHeight);

    public (int width, int height) firstSize { get; private set; }

    public (int width, int height) room =>
        Sdl.roomFor(host.Window.Handle) is { } free ? (free.width, free.height) : (int.MaxValue, int.MaxValue);

    public int refreshRate => Sdl.refreshRate;

    /// <summary>Changes the size of the window, or switches to or from full screen. If the full screen has the size of the desktop, the
    /// mode of the display is not changed. That is quicker, and other windows stay in their places.</summary>
    public void resize(int width, int height, bool fullScreen)
    {
        var desktop = device.Adapter.CurrentDisplayMode;
        framesToFit = isFullScreen && !fullScreen ? 60 : 0;
        if (!fullScreen)
            (width, height) = fitting(width, height);
        host.manager.HardwareModeSwitch = fullScreen && (width, height) != (desktop.Width, desktop.Height);
        host.manager.PreferredBackBufferWidth = Math.Max(least.width, width);
        host.manager.PreferredBackBufferHeight = Math.Max(least.height, height);
        host.manager.IsFullScreen = fullScreen;
        host.manager.ApplyChanges();
        if (!fullScreen)
            comeIntoSight();
        fit();
    }

    (int width, int height) fitting(int width, int height)
    {
        var most = room;
        float share = MathF.Min(1, MathF.Min(most.width / (float)width, most.height / (float)height));
        return ((int)(width * share), (int)(height * share));
    }

    /// <summary>Moves the window so that all of it is on the display. Needed after it has become larger, because it grows in all
    /// directions.</summary>
    void comeIntoSight()
    {
        if (Sdl.roomFor(host.Window.Handle) is not { } free)
            return;
        var place = host.Window.Position;
        Point inside = new(within(place.X, free.x, free.width - size.width), within(place.Y, free.y, free.height - size.height));
        if (inside != place)
            host.Window.Position = inside;

        static int within(int at, int from, int spare) => Math.Clamp(at, from, from + Math.Max(0, spare));
    }

    static Host open(StageWindow window, int width, int height)
    {
        try
        {
            return start(new(window, width, height, Easel.samples));
        }
        catch (NoSuitableGraphicsDeviceException)
        {
            // If the graphics card cannot draw smooth edges, the window is created without them.
            return start(new(window, width, height, 0));
        }
    }

    static Host start(Host host)
    {
        try
        {
            if (!Sdl.isSeen)
                throw new NoDisplayException();
            host.begin();
            return host;
        }
        catch
        {
            host.Dispose();
            throw;
        }
    }

    sealed class Host : Game
    {
        readonly StageWindow window;

        public Host(StageWindow window, int width, int height, int samples)
        {
            this.window = window;
            manager = new(this)
            {
                PreferredBackBufferWidth = width,
                PreferredBackBufferHeight = height,
                GraphicsProfile = GraphicsProfile.HiDef,
                PreferMultiSampling = samples > 0,
                SynchronizeWithVerticalRetrace = true,
                PreferredDepthStencilFormat = DepthFormat.None,
            };
            // Smooth edges need the number of samples as well. With `PreferMultiSampling` alone, the graphics device cannot be created.
            manager.PreparingDeviceSettings += (_, prepared) =>
                prepared.GraphicsDeviceInformation.PresentationParameters.MultiSampleCount = samples;
            IsFixedTimeStep = false;
            // The game keeps its speed while another window is active, because the user may still be watching it.
            InactiveSleepTime = TimeSpan.Zero;
            IsMouseVisible = true;
            Exiting += (_, leaving) => leaving.Cancel = !decided && window.mayClose?.Invoke() == false;
        }

        public readonly GraphicsDeviceManager manager;

        bool decided;

        /// <summary>Ends the program without asking `mayClose`, because the user has already decided.</summary>
        public void leave()
        {
            decided = true;
            Exit();
        }

        /// <summary>Creates the window and its graphics device, but does not run a frame yet.</summary>
        public void begin()
        {
            ((IGraphicsDeviceManager)manager).CreateDevice();
            // Gives the window the size of its graphics device.
            base.Initialize();
        }

        /// <summary>Does nothing. The window was already initialised by `begin`, and the loop of the library would do it a second
        /// time.</summary>
        protected override void Initialize() { }

        protected override void Update(GameTime time) => window.turn((float)time.ElapsedGameTime.TotalSeconds);

        /// <summary>Returns false if nothing has changed since the last frame. The library then draws nothing.</summary>
        protected override bool BeginDraw()
        {
            if (window.hasNews() && base.BeginDraw())
                return true;
            pace.rest();
            return false;
        }

        protected override void Draw(GameTime time) => window.show();

        protected override void EndDraw()
        {
            base.EndDraw();
            pace.shown();
        }

        // Limits the number of frames per second. Created when it is first needed, because it must know the display, and that is known only
        // when the window is open.
        Pace pace => field ??= new();
    }
}
