namespace Orvane.Stage;

/// <summary>Plays sounds of one kind with the same volume. Several can overlap; if there are too many, the oldest ends. The same sound
/// twice at the same moment is played only once, because it would only be louder.</summary>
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

    /// <summary>The voice that began to play last.</summary>
    public Voice current => voices[last];

    /// <summary>Whether any sound is playing. A sound that fades out does not count.</summary>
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

    /// <summary>Returns the next free voice. If none is free, the oldest sound is cut off.</summary>
    int nextVoice()
    {
        for (int i = 1; i <= voices.Length; i++)
            if (!voices[(last + i) % voices.Length].isPlaying)
                return (last + i) % voices.Length;
        return (last + 1) % voices.Length;
    }

    /// <summary>Counts how often the whole channel was stopped. A sound that was requested before and is still
    /// being read must then not begin.</summary>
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
