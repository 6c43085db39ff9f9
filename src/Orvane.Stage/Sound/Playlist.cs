namespace Orvane.Stage;

/// <summary>Plays several pieces of music, one after another. If a piece cannot be read, it is removed from the list.</summary>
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

    /// <param name="chance">The random numbers with which the order is chosen again for each round. Null keeps the order of the
    /// list.</param>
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

    /// <summary>Ends the list after the piece that is being played now.</summary>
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

    /// <summary>Returns all pieces in the order for the next round. If the order is random, the round does not begin with the piece that
    /// has just been played.</summary>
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
            // The piece of music is not played if the list was stopped, or if other music has begun, while the file was being read.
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
