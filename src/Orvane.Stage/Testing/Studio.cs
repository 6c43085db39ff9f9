using System.Collections.Concurrent;

namespace Orvane.Stage;

/// <summary>One window for all tests that draw. It lives on a thread of its
/// own, since a window answers only to the thread that made it.</summary>
public static class Studio
{
    static readonly BlockingCollection<Action> jobs = [];
    static readonly Lazy<Thread> worker = new(start);
    static StageWindow? window;

    /// <summary>Where the pictures go. The command that draws all screens names it.</summary>
    public static string folder { get; } =
        Environment.GetEnvironmentVariable("ORVANE_PICTURES") is { Length: > 0 } named ? named : defaultFolder();

    /// <summary>How large the window is. The same command may name another size, such as 1024x640.</summary>
    static readonly int[] size = Environment.GetEnvironmentVariable("ORVANE_SIZE") is { Length: > 0 } named
        ? [.. named.Split('x').Select(int.Parse)]
        : [1600, 900];

    /// <summary>Plays the stage in the window. Every tenth frame is drawn:
    /// without a graphics card drawing takes longer than playing.</summary>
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

    /// <summary>Saves what the stage shows as NAME.png and gives its path.</summary>
    public static string save(string name, int times = 1)
    {
        string path = Path.Combine(folder, name + ".png");
        window!.savePicture(path, times);
        return path;
    }

    /// <summary>A frame in real time, with what the real mouse has done.</summary>
    public static void turn()
    {
        Thread.Sleep(8);
        window!.turnAlone(1 / 60f);
    }

    /// <summary>Draws the stage if it looks different from what the window shows.</summary>
    public static bool drawNews() => window!.drawNews();

    /// <summary>Where the window lies on its display: a real mouse needs that.</summary>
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
