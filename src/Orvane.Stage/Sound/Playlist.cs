namespace Orvane.Stage;

/// <summary>Plays one piece of music after the other. A piece that cannot be read is removed from the list.</summary>
public sealed class Playlist
{
    readonly Sounds sounds;
    readonly List<string> pieces;
    readonly List<string> left = [];
    readonly float pause;
    readonly Random? chance;
    string last = "";
    Voice? playing;
    Appointment? silence;

    /// <param name="chance">Shuffles each round. Null keeps the order of the list.</param>
    internal Playlist(Sounds sounds, IEnumerable<string> paths, int first, float pause, Random? chance)
    {
        (this.sounds, this.pause, this.chance) = (sounds, pause, chance);
        pieces = [.. paths];
        left.AddRange(
            chance == null ? pieces.Skip(first) : pieces.Skip(first).Take(1).Concat(round().Where(path => path != pieces[first]))
        );
        next();
    }

    public bool isOver { get; private set; }

    /// <summary>Starts no further piece. The current one is played to its end.</summary>
    public void stop()
    {
        isOver = true;
        playing?.ended -= rest;
        silence?.cancel();
    }

    // Waits some seconds before the next piece of music begins. These are real seconds, so that the pause does not become shorter when the
    // game runs faster.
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

    /// <summary>Returns all pieces for another round. A shuffled round never begins with the piece that was played last.</summary>
    string[] round()
    {
        string[] all = [.. pieces];
        chance?.Shuffle(all);
        if (chance != null && all.Length > 1 && all[0] == last)
            (all[0], all[^1]) = (all[^1], all[0]);
        return all;
    }

    async void next()
    {
        while (!isOver && pieces.Count > 0)
        {
            if (left.Count == 0)
                left.AddRange(round());
            string path = last = left[0];
            left.RemoveAt(0);
            if (await sounds.load(path) is not { } sound)
            {
                pieces.Remove(path);
                continue;
            }
            // Reading the file takes some time. Meanwhile the list may have been stopped, or other music may have begun.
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
