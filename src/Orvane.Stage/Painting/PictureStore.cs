using System.Collections.Concurrent;
using System.Diagnostics;
using StbImageSharp;

namespace Orvane.Stage;

/// <summary>Loads PNG and JPEG pictures from a folder. At first only their sizes are read. The pixels are loaded when a picture is painted
/// for the first time: at once if it is small, and on another thread if it is large.</summary>
public sealed class PictureStore(string folder) : IPictures
{
    const int small = 256,
        largest = 8192,
        mostPixels = 32 << 20;
    const double milliseconds = 4;

    readonly Dictionary<string, Picture?> known = [];
    readonly ConcurrentQueue<(Picture picture, byte[][]? levels)> read = new();
    readonly ConcurrentDictionary<string, byte[][]> ahead = new();
    readonly HashSet<Picture> waiting = [],
        broken = [];
    readonly HashSet<string> reported = [];
    int scene,
        framesLeft;
    double spent;

    public Picture? get(string path)
    {
        if (!known.TryGetValue(path, out var picture))
            known[path] = picture = open(path);
        if (picture != null)
            shown(picture);
        return picture;
    }

    /// <summary>Loads all small PNG pictures in a folder and in the folders inside it, so that they can later be shown without delay. This
    /// happens on the thread that calls it.</summary>
    public void readAhead(string path)
    {
        if (!Directory.Exists(fullPath(path)))
            return;
        foreach (string file in Directory.EnumerateFiles(fullPath(path), "*.png", SearchOption.AllDirectories))
            if (open(file) is { width: <= small, height: <= small } picture && levelsOf(picture) is { } levels)
                ahead[file] = levels;
    }

    /// <summary>Call this when a new scene replaces the old one. Some seconds later, pictures that the new scene has not shown are
    /// released. Files that were missing are looked for again.</summary>
    public void beginScene()
    {
        scene++;
        framesLeft = 200;
    }

    /// <summary>Makes pictures that have been loaded on another thread available for drawing. Call this once per frame.</summary>
    public void update()
    {
        spent = 0;
        while (read.TryDequeue(out var next))
            arrive(next.picture, next.levels);
        if (framesLeft > 0 && --framesLeft == 0)
            releaseOld();
    }

    /// <summary>Whether all pictures that were painted so far have been loaded. A picture of the screen is complete only then.</summary>
    public bool isComplete => waiting.Count == 0;

    internal void shown(Picture picture) => picture.lastScene = scene;

    string fullPath(string path) => Path.GetFullPath(Path.Combine(folder, path));

    Picture? open(string path)
    {
        try
        {
            using var file = File.OpenRead(fullPath(path));
            // Pictures above a certain size are refused, because graphics cards cannot show them, and a damaged file could name a size for
            // which there is not enough memory.
            if (PictureHead.read(file) is (> 0 and <= largest, > 0 and <= largest) and var (width, height) && width * height <= mostPixels)
                return new(path, width, height) { store = this };
            if (isNews(path))
                StageLog.warn($"The picture {fullPath(path)} is broken or too large.");
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            if (isNews(path))
                StageLog.warn($"The picture {fullPath(path)} is missing or broken: {problem.Message}");
        }
        return null;
    }

    bool isNews(string path)
    {
        lock (reported)
            return reported.Add(path);
    }

    internal void load(Picture picture)
    {
        // The picture is put back into the list of known pictures. It was removed from there when its scene ended, but a node still shows
        // it.
        known.TryAdd(picture.name, picture);
        if (picture.width > small || picture.height > small)
        {
            if (!broken.Contains(picture) && waiting.Add(picture))
                Task.Run(() => read.Enqueue((picture, levelsOf(picture))));
            return;
        }
        if (broken.Contains(picture))
            return;
        waiting.Add(picture);
        if (ahead.TryRemove(fullPath(picture.name), out var levels))
        {
            arrive(picture, levels);
            return;
        }
        if (spent > milliseconds)
            return;
        long start = Stopwatch.GetTimestamp();
        arrive(picture, levelsOf(picture));
        spent += Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    void arrive(Picture picture, byte[][]? levels)
    {
        waiting.Remove(picture);
        picture.levels = levels;
        if (levels == null)
            broken.Add(picture);
    }

    void releaseOld()
    {
        foreach (var (path, picture) in known.ToArray())
        {
            if (picture?.lastScene == scene)
                continue;
            picture?.release();
            known.Remove(path);
        }
        broken.RemoveWhere(picture => picture.lastScene < scene);
    }

    byte[][]? levelsOf(Picture picture)
    {
        try
        {
            var image = ImageResult.FromMemory(File.ReadAllBytes(fullPath(picture.name)), ColorComponents.RedGreenBlueAlpha);
            if (image.Width == picture.width && image.Height == picture.height)
                return Picture.levelsOf(image.Data, image.Width, image.Height);
            StageLog.warn($"The picture {fullPath(picture.name)} has changed while the game runs.");
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            StageLog.warn($"The picture {fullPath(picture.name)} is broken: {problem.Message}");
        }
        return null;
    }
}
