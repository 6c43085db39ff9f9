using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Orvane.Stage;

public sealed partial class StageWindow
{
    /// <summary>How much larger the window opens if the user wants everything larger, since texts grow with the window. Only Windows needs
    /// this, because other systems enlarge windows themselves.</summary>
    static readonly float systemScale = OperatingSystem.IsWindows() ? WindowsDesktop.scale : 1;

    /// <summary>The smallest size of the window, below which nothing would be readable. On a smaller display, the window
    /// may be as small as the display.</summary>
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

    /// <summary>Changes the size of the window, or switches full screen. Full screen in the size of the desktop keeps the display's mode,
    /// so that other windows stay in place and switching is quick.</summary>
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

    /// <summary>Moves the window back onto the display. It grows around its middle, so it may have grown over an edge.</summary>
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
            // The graphics card cannot smooth edges, but the game can be played without that.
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
            // With PreferMultiSampling alone, no device can be created: the number of samples must be set too.
            manager.PreparingDeviceSettings += (_, prepared) =>
                prepared.GraphicsDeviceInformation.PresentationParameters.MultiSampleCount = samples;
            IsFixedTimeStep = false;
            // Do not slow down while another window is active, because people may still be watching the war. When nothing
            // moves, the game needs almost no power anyway.
            InactiveSleepTime = TimeSpan.Zero;
            IsMouseVisible = true;
            Exiting += (_, leaving) => leaving.Cancel = !decided && window.mayClose?.Invoke() == false;
        }

        public readonly GraphicsDeviceManager manager;

        bool decided;

        /// <summary>Ends the program without asking `mayClose`.</summary>
        public void leave()
        {
            decided = true;
            Exit();
        }

        /// <summary>Creates the window and its device without running a first frame.</summary>
        public void begin()
        {
            ((IGraphicsDeviceManager)manager).CreateDevice();
            // Gives the window the size of the device.
            base.Initialize();
        }

        /// <summary>Does nothing, because `begin` has already done it and the loop would do it again.</summary>
        protected override void Initialize() { }

        protected override void Update(GameTime time) => window.turn((float)time.ElapsedGameTime.TotalSeconds);

        /// <summary>Draws nothing if the display already shows the same picture.</summary>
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

        // The pace is created late, because the display is known only once the window is open.
        Pace pace => field ??= new();
    }
}
