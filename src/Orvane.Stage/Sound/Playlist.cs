namespace Orvane.Stage;

/// <summary>Keeps the music going. A piece that cannot be read leaves the list.</summary>
public sealed class Playlist
{
    readonly Sounds sounds;
    readonly List<string> pieces;
    readonly List<string> left = [];
    readonly float pause;
    Voice? playing;
    Appointment? silence;

    internal Playlist(Sounds sounds, IEnumerable<string> paths, int first, float pause)
    {
        (this.sounds, this.pause) = (sounds, pause);
        pieces = [.. paths];
        left.AddRange(pieces.Skip(first));
        next();
    }

    public bool isOver { get; private set; }

    /// <summary>The running piece is played to its end.</summary>
    public void stop()
    {
        isOver = true;
        playing?.ended -= rest;
        silence?.cancel();
    }

    // In real seconds, as the music itself.
    void rest()
    {
        playing!.ended -= rest;
        double end = sounds.stage.seconds + pause;
        silence = sounds.stage.clock.eachFrame(
            _ =>
            {
                if (sounds.stage.seconds < end)
                    return;
                silence!.cancel();
                next();
            },
            this
        );
    }

    async void next()
    {
        while (!isOver && pieces.Count > 0)
        {
            if (left.Count == 0)
                left.AddRange(pieces);
            string path = left[0];
            left.RemoveAt(0);
            if (await sounds.load(path) is not { } sound)
            {
                pieces.Remove(path);
                continue;
            }
            // Something else may have begun, or the list may have been stopped, while the piece was read.
            if (isOver)
                return;
            if (sounds.music.isPlaying)
            {
                stop();
                return;
            }
            playing = sounds.music.play(sound);
            playing.ended += rest;
            return;
        }
        stop();
    }
}
