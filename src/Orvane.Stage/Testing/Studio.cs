using System.Collections.Concurrent;

namespace Orvane.Stage;

/// <summary>The window that all drawing tests share. It has a thread of its own, because a window can only be used on
/// the thread that has created it.</summary>
public static class Studio
{
    static readonly BlockingCollection<Action> jobs = [];
    static readonly Lazy<Thread> worker = new(start);
    static StageWindow? window;

    /// <summary>The folder in which the tests save pictures. It can be set with the environment variable `ORVANE_PICTURES`.</summary>
    public static string folder { get; } =
        Environment.GetEnvironmentVariable("ORVANE_PICTURES") is { Length: > 0 } named ? named : defaultFolder();

    /// <summary>The size of the window, in pixels. The command that draws all screens may set another one, such as 1024x640.</summary>
    static readonly int[] size = Environment.GetEnvironmentVariable("ORVANE_SIZE") is { Length: > 0 } named
        ? [.. named.Split('x').Select(int.Parse)]
        : [1600, 900];

    /// <summary>Runs the script with the stage in the window. Only every tenth frame is drawn, because drawing
    /// is slow without a graphics card.</summary>
    public static void play(StageRoot stage, Action<StageHand> script) =>
        run(() =>
        {
            if (window == null)
                window = new(stage, width: size[0], height: size[1]);
            else
                window.show(stage);
            int frame = 0;
            script(
                new(stage)
                {
                    afterFrame = () =>
                    {
                        if (frame++ % 10 == 0)
                            window.drawAlone();
                    },
                }
            );
        });

    /// <summary>Saves what the stage shows as NAME.png, and returns its path. `times` is how much larger
    /// the picture is than the window.</summary>
    public static string save(string name, int times = 1)
    {
        string path = Path.Combine(folder, name + ".png");
        window!.savePicture(path, times);
        return path;
    }

    /// <summary>Waits for some milliseconds and then runs one frame. Used by tests that move the real mouse.</summary>
    public static void turn()
    {
        Thread.Sleep(8);
        window!.turnAlone(1 / 60f);
    }

    /// <summary>Draws the stage if it has changed since it was last drawn. Returns whether it was drawn.</summary>
    public static bool drawNews() => window!.drawNews();

    /// <summary>The position of the window on the display, for tests that move the real mouse.</summary>
    public static Vector2 corner => window!.corner;

    static void run(Action job)
    {
        _ = worker.Value;
        var done = new TaskCompletionSource();
        jobs.Add(() =>
        {
            try
            {
                job();
                done.SetResult();
            }
            catch (Exception problem)
            {
                done.SetException(problem);
            }
        });
        done.Task.GetAwaiter().GetResult();
    }

    static Thread start()
    {
        var thread = new Thread(() =>
        {
            foreach (var job in jobs.GetConsumingEnumerable())
                job();
        })
        {
            IsBackground = true,
            Name = "studio",
        };
        thread.Start();
        return thread;
    }

    static string defaultFolder()
    {
        for (DirectoryInfo? above = new(AppContext.BaseDirectory); above != null; above = above.Parent)
            if (File.Exists(Path.Combine(above.FullName, "Orvane.slnx")))
                return Path.Combine(above.FullName, "artifacts", "screens");
        return Path.Combine(AppContext.BaseDirectory, "screens");
    }
}
