using Microsoft.Xna.Framework.Audio;

namespace Orvane.Stage;

/// <summary>A sound that can be played. Short sounds are kept in memory, long ones are read while they play.</summary>
public sealed class Sound
{
    const float longest = 20;

    SoundEffect? effect;
    byte[]? samples;
    readonly int rate,
        channels;

    internal Sound(string path)
    {
        this.path = path;
        name = Path.GetFileNameWithoutExtension(path);
        using var reader = AudioReader.open(path);
        (rate, channels, seconds) = (reader.rate, reader.channels, reader.seconds);
        if (seconds > longest)
            return;
        using var all = new MemoryStream();
        float[] part = new float[8192 * channels];
        byte[] bytes = new byte[2 * part.Length];
        while (reader.read(part) is > 0 and var count)
        {
            AudioReader.toBytes(part.AsSpan(0, count), bytes);
            all.Write(bytes, 0, 2 * count);
        }
        samples = all.ToArray();
        seconds = samples.Length / (2f * channels * rate);
    }

    public string name { get; }
    public float seconds { get; }
    internal string path { get; }
    internal bool isStreamed => seconds > longest;

    /// <summary>Throws an exception if there is no sound device.</summary>
    internal SoundEffect loaded
    {
        get
        {
            if (effect != null)
                return effect;
            effect = new(samples, rate, (AudioChannels)channels);
            samples = null;
            return effect;
        }
    }

    internal void release()
    {
        effect?.Dispose();
        effect = null;
    }
}
