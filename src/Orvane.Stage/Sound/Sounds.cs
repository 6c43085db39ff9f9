using Microsoft.Xna.Framework.Audio;

namespace Orvane.Stage;

/// <summary>Plays all sounds and music. If a file is damaged, a warning is written once, and the sound is left out. If there is no sound
/// device, nothing is heard.</summary>
public sealed class Sounds
{
    internal readonly StageRoot stage;
    readonly string folder;
    readonly Dictionary<string, Task<Sound?>> known = [];
    double lastSeconds;
    bool isDeaf;

    /// <summary>Prepares the sounds for a stage. With `silent`, no sound device is used, and nothing is heard.</summary>
    public Sounds(StageRoot stage, string folder = "", bool silent = false)
    {
        isDeaf = silent;
        this.stage = stage;
        this.folder = folder;
        effects = new(this, 3);
        panels = new(this, 3);
        ambience = new(this, 1);
        // Two pieces of music can be played at the same time, because the next one may begin while the previous one is still fading out.
        music = new(this, 2);
        lastSeconds = stage.seconds;
        // Called in each frame. Measures real seconds, because sounds are not played faster when the game runs faster.
        stage.clock.eachFrame(_ => update(), this);
    }

    public SoundChannel effects { get; }

    /// <summary>The channel for the sounds of buttons, windows and signals. The other channels are for effects, background noise and
    /// music.</summary>
    public SoundChannel panels { get; }
    public SoundChannel ambience { get; }
    public SoundChannel music { get; }

    /// <summary>Reads a WAV, OGG or MP3 file on another thread. Each file is read only once. Returns null if it cannot be read, and writes
    /// a warning.</summary>
    public Task<Sound?> load(string path)
    {
        string file = Path.Combine(folder, path);
        if (!known.TryGetValue(file, out var sound))
            known[file] = sound = Task.Run(() => read(file));
        return sound;
    }

    /// <summary>Plays a sound. If its file must be read first, the sound begins a little later, or not at all if the channel has been
    /// stopped in the meantime.</summary>
    public async void play(SoundChannel channel, string path, bool loop = false)
    {
        int ends = channel.ends;
        if (await load(path) is { } sound && channel.ends == ends)
            channel.play(sound, loop);
    }

    public void fadeOut(SoundChannel channel, string path) => channel.fadeOut(Path.Combine(folder, path));

    /// <summary>Plays these pieces of music one after another, beginning with the one at the index `first`. They are repeated until the
    /// music is stopped or other music begins.</summary>
    /// <param name="pause">The silence between two pieces, in seconds.</param>
    public Playlist playlist(IEnumerable<string> paths, int first = 0, float pause = 0, Random? chance = null) =>
        new(this, paths, first, pause, chance);

    SoundChannel[] channels => [effects, panels, ambience, music];

    /// <summary>Releases all sounds, because the next scenario may use different sounds. Sounds that are still being played fade out
    /// first.</summary>
    public void releaseAll()
    {
        foreach (var channel in channels)
            channel.fadeOut();
        foreach (var sound in known.Values)
            if (sound is { IsCompletedSuccessfully: true, Result: { } read })
                forgotten.Add(read);
        known.Clear();
    }

    readonly List<Sound> forgotten = [];

    void release()
    {
        for (int i = forgotten.Count - 1; i >= 0; i--)
            if (!Array.Exists(channels, channel => channel.plays(forgotten[i])))
            {
                forgotten[i].release();
                forgotten.RemoveAt(i);
            }
    }

    internal void withDevice(Action play)
    {
        if (isDeaf)
            return;
        try
        {
            play();
        }
        catch (NoAudioHardwareException)
        {
            isDeaf = true;
            StageLog.warn("There is no sound device: the game plays on in silence.");
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            StageLog.warn($"A sound cannot be played: {problem.Message}");
        }
    }

    void update()
    {
        float passed = (float)(stage.seconds - lastSeconds);
        lastSeconds = stage.seconds;
        foreach (var channel in channels)
            channel.update(passed);
        if (forgotten.Count > 0)
            release();
    }

    static Sound? read(string file)
    {
        try
        {
            return new(file);
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            StageLog.warn($"The sound {file} is missing or broken: {problem.Message}");
            return null;
        }
    }
}
