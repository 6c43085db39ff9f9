namespace Orvane.Stage;

/// Sounds of one kind under one volume. Several of them may overlap; a further one ends the oldest.
public sealed class SoundChannel
{
    readonly Voice[] voices;
    int last;

    internal SoundChannel(Sounds sounds, int count)
    {
        voices = new Voice[count];
        for (int i = 0; i < count; i++)
            voices[i] = new(sounds);
    }

    /// The one that played last.
    public Voice current => voices[last];

    public bool isPlaying => Array.Exists(voices, voice => voice.isPlaying);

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
        last = (last + 1) % voices.Length;
        voices[last].play(sound, loop);
        return voices[last];
    }

    /// How often all of it was ended: what was asked for before, and is still being read, comes too late.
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

    internal void update(float seconds)
    {
        foreach (var voice in voices)
            voice.update(seconds);
    }
}
