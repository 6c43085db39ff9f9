using Microsoft.Xna.Framework.Audio;

namespace Orvane.Stage;

/// <summary>A sound that can be played. Short sounds are read completely into memory. Long ones are read while they are being
/// played.</summary>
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

    /// <summary>The sound in the memory of the sound device. Throws an exception if there is no such device.</summary>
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
