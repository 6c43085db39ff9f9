namespace Orvane.Stage;

/// <summary>Plays sounds of the same kind, for example effects or music, all with the same volume. Several sounds can be played at the same
/// time. If there are too many, the oldest one is stopped. If the same sound is requested twice at the same moment, it is played only once,
/// because playing it twice would only make it louder.</summary>
public sealed class SoundChannel
{
    const float oneMoment = .1f;

    readonly Voice[] voices;
    int last;

    internal SoundChannel(Sounds sounds, int count)
    {
        voices = new Voice[count];
        for (int i = 0; i < count; i++)
            voices[i] = new(sounds);
    }

    /// <summary>The voice that plays the sound which was started last.</summary>
    public Voice current => voices[last];

    /// <summary>Whether a sound is being played in this channel. Sounds that are fading out do not count.</summary>
    public bool isPlaying => Array.Exists(voices, voice => voice.isPlaying && !voice.isFading);

    public float volume
    {
        get => voices[0].volume;
        set
        {
            foreach (var voice in voices)
                voice.volume = value;
        }
    }

    public Voice play(Sound sound, bool loop = false)
    {
        if (Array.Find(voices, voice => voice.sound == sound && !voice.isFading && voice.played < oneMoment) is { } same)
            return same;
        last = nextVoice();
        voices[last].play(sound, loop);
        return voices[last];
    }

    /// <summary>Returns the index of a voice that is free for the next sound. If all of them are busy, returns the one with the oldest
    /// sound, which is then cut off.</summary>
    int nextVoice()
    {
        for (int i = 1; i <= voices.Length; i++)
            if (!voices[(last + i) % voices.Length].isPlaying)
                return (last + i) % voices.Length;
        return (last + 1) % voices.Length;
    }

    /// <summary>How often all sounds of this channel have been stopped. If this number changes while a sound is still being read, that
    /// sound is not started any more.</summary>
    internal int ends { get; private set; }

    public void stop()
    {
        ends++;
        foreach (var voice in voices)
            voice.stop();
    }

    public void fadeOut(float seconds = 1)
    {
        ends++;
        foreach (var voice in voices)
            voice.fadeOut(seconds);
    }

    public void fadeOut(string path, float seconds = 1)
    {
        foreach (var voice in voices)
            if (voice.sound?.path == path)
                voice.fadeOut(seconds);
    }

    internal bool plays(Sound sound) => Array.Exists(voices, voice => voice.sound == sound);

    internal void update(float seconds)
    {
        foreach (var voice in voices)
            voice.update(seconds);
    }
}
