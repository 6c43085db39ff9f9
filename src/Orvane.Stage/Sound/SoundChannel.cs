namespace Orvane.Stage;

/// <summary>Sounds of one kind under one volume. Several of them may overlap; a further one ends the
/// oldest. The same sound twice at one moment would only be louder: it is played once.</summary>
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

    /// <summary>The one that played last.</summary>
    public Voice current => voices[last];

    /// <summary>What fades out has ended already.</summary>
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

    /// <summary>Each in its turn, but none is cut off while another one is free.</summary>
    int nextVoice()
    {
        for (int i = 1; i <= voices.Length; i++)
            if (!voices[(last + i) % voices.Length].isPlaying)
                return (last + i) % voices.Length;
        return (last + 1) % voices.Length;
    }

    /// <summary>How often all of it was ended: what was asked for before, and is still being read, comes too late.</summary>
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

    /// <summary>Ends that sound alone.</summary>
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
