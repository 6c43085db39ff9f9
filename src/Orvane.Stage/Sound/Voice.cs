using System.Collections.Concurrent;
using Microsoft.Xna.Framework.Audio;

namespace Orvane.Stage;

/// <summary>Plays a single sound. Without a sound device, `ended` is still raised after the length of the sound, so that code which waits
/// for the end can continue.</summary>
public sealed class Voice
{
    /// <summary>The factor by which all volumes are multiplied. It is below 1, because several loud sounds at the same time would otherwise
    /// be distorted.</summary>
    const float headroom = .75f;

    readonly Sounds sounds;
    SoundEffectInstance? instance;
    MusicStream? stream;
    float left,
        fading,
        fadeSeconds;

    internal Voice(Sounds sounds) => this.sounds = sounds;

    public Sound? sound { get; private set; }
    public bool isPlaying => sound != null;
    public bool isFading => fadeSeconds > 0;
    public bool loops { get; private set; }

    /// <summary>How many seconds of the current sound have been played.</summary>
    public float played { get; private set; }

    /// <summary>The volume of the current sound and of all later ones, from 0 to 1.</summary>
    public float volume
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            apply();
        }
    } = 1;

    /// <summary>Raised when a sound has been played to its end. It is not raised when a sound is stopped earlier.</summary>
    public event Action? ended;

    /// <summary>Plays a sound. If another sound is still being played or is fading out, that one is stopped first.</summary>
    public void play(Sound next, bool loop = false)
    {
        stop();
        sound = next;
        loops = loop;
        left = next.seconds;
        played = 0;
        sounds.withDevice(() =>
        {
            if (next.isStreamed)
            {
                stream = new(next.path, loop);
                instance = stream.output;
            }
            else
            {
                instance = next.loaded.CreateInstance();
                instance.IsLooped = loop;
            }
            apply();
            instance.Play();
        });
    }

    public void stop()
    {
        fadeSeconds = 0;
        sound = null;
        stream?.close();
        stream = null;
        instance?.Dispose();
        instance = null;
    }

    public void fadeOut(float seconds = 1)
    {
        if (!isPlaying || isFading)
            return;
        if (seconds <= 0)
        {
            stop();
            return;
        }
        fading = fadeSeconds = seconds;
    }

    internal void update(float seconds)
    {
        if (sound == null)
            return;
        stream?.feed();
        if (isFading)
        {
            fading -= seconds;
            if (fading <= 0)
            {
                stop();
                return;
            }
            apply();
        }
        left -= seconds;
        played += seconds;
        if (loops)
            return;
        // Whether the sound has ended. If there is no sound device, the elapsed time decides.
        bool isOver = instance == null ? left <= 0 : stream?.isOver ?? instance.State == SoundState.Stopped;
        if (!isOver)
            return;
        stop();
        ended?.Invoke();
    }

    void apply()
    {
        if (instance != null)
            instance.Volume = headroom * volume * (isFading ? Math.Clamp(fading / fadeSeconds, 0, 1) : 1);
    }

    /// <summary>Decodes long pieces of music while they are being played. This happens on another thread, one or two seconds
    /// ahead.</summary>
    sealed class MusicStream
    {
        const int ahead = 4;

        readonly BlockingCollection<byte[]> parts = new(ahead);
        readonly CancellationTokenSource closing = new();

        public MusicStream(string path, bool loop)
        {
            var reader = AudioReader.open(path);
            output = new(reader.rate, (AudioChannels)reader.channels);
            Task.Run(() => decode(reader, loop));
        }

        public DynamicSoundEffectInstance output { get; }
        public bool isOver => parts.IsCompleted && output.PendingBufferCount == 0;

        public void feed()
        {
            while (output.PendingBufferCount < 3 && parts.TryTake(out byte[]? part))
                output.SubmitBuffer(part);
        }

        public void close() => closing.Cancel();

        void decode(AudioReader reader, bool loop)
        {
            try
            {
                float[] samples = new float[reader.rate / 2 * reader.channels];
                while (!closing.IsCancellationRequested)
                {
                    int count = reader.read(samples);
                    if (count == 0)
                    {
                        if (!loop)
                            break;
                        reader.rewind();
                        continue;
                    }
                    byte[] part = new byte[2 * count];
                    AudioReader.toBytes(samples.AsSpan(0, count), part);
                    parts.Add(part, closing.Token);
                }
            }
            catch (OperationCanceledException) { }
            catch (Exception problem)
            {
                StageLog.warn($"A piece of music broke off: {problem.Message}");
            }
            finally
            {
                parts.CompleteAdding();
                reader.Dispose();
            }
        }
    }
}
