using System.Collections.Concurrent;

namespace Orvane.Stage;

/// <summary>The window in which all drawing tests run. It has a thread of its own, because a window can be used only on the thread that has
/// created it.</summary>
public static class Studio
{
    static readonly BlockingCollection<Action> jobs = [];
    static readonly Lazy<Thread> worker = new(start);
    static StageWindow? window;

    /// <summary>The folder in which the tests save pictures. It can be set with the environment variable `ORVANE_PICTURES`.</summary>
    public static string folder { get; } =
        Environment.GetEnvironmentVariable("ORVANE_PICTURES") is { Length: > 0 } named ? named : defaultFolder();

    /// <summary>The width and height of the window in pixels. They can be set with the environment variable `ORVANE_SIZE`, for example to
    /// 1024x640.</summary>
    static readonly int[] size = Environment.GetEnvironmentVariable("ORVANE_SIZE") is { Length: > 0 } named
        ? [.. named.Split('x').Select(int.Parse)]
        : [1600, 900];

    /// <summary>Runs a test with its stage in the window. Only every tenth frame is drawn, because drawing without a graphics card is
    /// slow.</summary>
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

    /// <summary>Saves a picture of the stage, and returns its path. `times` is the factor by which the picture is larger than the
    /// window.</summary>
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

    /// <summary>The place of the window's upper left corner on the display. Needed by tests that move the real mouse.</summary>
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
