namespace Orvane.World.Sounds;

/// <summary>A piece of music: which instrument plays which note at which beat. `played` turns it into sound.</summary>
sealed class Score(double beatsPerMinute, double bar, int transposed = 0)
{
    readonly List<(double at, double beats, Instrument instrument, int key, double force)> notes = [];
    readonly List<(double at, Tape sound, double force, double seat)> strokes = [];
    readonly Random chance = new(1911);

    /// <summary>The beat at which a bar begins.</summary>
    public double this[int number] => number * bar;

    void add(double at, double beats, Instrument instrument, int key, double force) =>
        notes.Add((at, beats, instrument, key + transposed, force));

    /// <summary>Adds a written voice. `held` is the part of each note that sounds.</summary>
    public Score melody(int atBar, Instrument instrument, string voice, double force, int shifted = 0, double held = .97)
    {
        foreach (string measure in voice.Split('|'))
            if (Math.Abs(Harmony.notes(measure).Sum(note => note.beats) % bar) > .001)
                throw new FormatException($"No whole bar: {measure}");
        double at = this[atBar];
        foreach (var (key, beats) in Harmony.notes(voice))
        {
            // The first beat of a bar is stronger, and the volume rises and falls over each phrase of four bars.
            if (key is { } tone)
                add(
                    at,
                    beats * held,
                    instrument,
                    tone + shifted,
                    force * (at % bar < .01 ? 1.04 : .97) * (.93 + .13 * Math.Sin(Math.PI * (at / bar % 4) / 4))
                );
            at += beats;
        }
        return this;
    }

    /// <summary>Adds long chords below the melody.</summary>
    public Score pad(int atBar, Instrument instrument, string chords, int low, int high, int voices, double force)
    {
        int[]? last = null;
        foreach (Chord chord in Harmony.chords(chords, bar))
        {
            last = Harmony.voiced(chord, last?.Length == voices ? last : null, low, high, voices);
            foreach (int key in last)
                add(this[atBar] + chord.at, chord.beats * .99, instrument, key, force);
        }
        return this;
    }

    /// <summary>Adds short chords on the given beats of each bar.</summary>
    public Score beats(
        int atBar,
        Instrument instrument,
        string chords,
        int low,
        int high,
        int voices,
        double force,
        double beats,
        params double[] moments
    )
    {
        int[]? last = null;
        foreach (Chord chord in Harmony.chords(chords, bar))
        {
            last = Harmony.voiced(chord, last?.Length == voices ? last : null, low, high, voices);
            foreach (double moment in momentsIn(chord, moments))
            foreach (int key in last)
                add(this[atBar] + moment, beats, instrument, key, force);
        }
        return this;
    }

    IEnumerable<double> momentsIn(Chord chord, double[] moments) =>
        Enumerable
            .Range(0, (int)Math.Ceiling((chord.at + chord.beats) / bar) + 1)
            .SelectMany(number => moments.Select(moment => number * bar + moment))
            .Where(at => at >= chord.at - .001 && at < chord.at + chord.beats - .001);

    /// <summary>Adds the lowest voice: root and fifth in turn, on the given beats.</summary>
    public Score bass(int atBar, Instrument instrument, string chords, double force, double beats, params double[] moments)
    {
        foreach (Chord chord in Harmony.chords(chords, bar))
        {
            int turn = 0;
            foreach (double moment in momentsIn(chord, moments))
            {
                int tone =
                    turn++ % 2 == 0 || chord.bass != chord.root
                        ? chord.bass
                        : (chord.root + (chord.tones.Contains((chord.root + 7) % 12) ? 7 : 6)) % 12;
                add(this[atBar] + moment, beats, instrument, 33 + (tone + 3) % 12, force);
            }
        }
        return this;
    }

    /// <summary>Adds broken chords. Each of `steps` is a tone of the chord, counted upwards from the lowest.</summary>
    public Score broken(
        int atBar,
        Instrument instrument,
        string chords,
        int lowest,
        double step,
        double force,
        double held,
        params int[] steps
    )
    {
        foreach (Chord chord in Harmony.chords(chords, bar))
        {
            int first = lowest + ((chord.bass - lowest) % 12 + 12) % 12;
            List<int> ladder = [first, .. Enumerable.Range(first + 3, 40).Where(key => chord.tones.Contains(key % 12))];
            for (int i = 0; i * step < chord.beats - .001; i++)
                // No note lasts into the next chord, as if the player damped the strings.
                add(
                    this[atBar] + chord.at + i * step,
                    Math.Min(held, chord.beats - i * step),
                    instrument,
                    ladder[steps[i % steps.Length]],
                    force * (i == 0 ? 1.1 : .95)
                );
        }
        return this;
    }

    /// <summary>Adds drums. The pattern has a letter for each step: capitals are louder, dots are silent, `r` is a roll, and `d`
    /// has two light strokes before it.</summary>
    public Score drum(int atBar, int bars, Func<double, int, Tape> stroke, string pattern, double force, double seat = .1) =>
        beaten(atBar, bars, _ => (0, stroke), pattern, force, seat);

    /// <summary>Adds kettledrums. Their pitch follows the lowest voice of the chords.</summary>
    public Score kettles(int atBar, string chords, string pattern, double force)
    {
        List<Chord> ways = Harmony.chords(chords, bar);
        (int, Func<double, int, Tape>) drumAt(double beat)
        {
            int key = 41 + (ways.Last(chord => chord.at < beat + .001).bass + transposed + 19) % 12;
            return (key, Drums.timpani(Instrument.pitch(key)));
        }
        return beaten(atBar, (int)Math.Round((ways[^1].at + ways[^1].beats) / bar), drumAt, pattern, force, .2);
    }

    Score beaten(
        int atBar,
        int bars,
        Func<double, (int key, Func<double, int, Tape> stroke)> drumAt,
        string pattern,
        double force,
        double seat
    )
    {
        double step = bar / pattern.Length,
            second = beatsPerMinute / 60;
        Dictionary<(int, double, int), Tape> known = [];
        for (int i = 0; i < bars * pattern.Length; i++)
        {
            var (key, stroke) = drumAt(i * step);
            void strike(double beat, double strength)
            {
                int number = chance.Next(4);
                if (!known.TryGetValue((key, strength, number), out Tape? sound))
                    known[(key, strength, number)] = sound = stroke(strength, number);
                strokes.Add((Math.Max(0, this[atBar] + beat), sound, force * strength * (.9 + .2 * chance.NextDouble()), seat));
            }

            char mark = pattern[i % pattern.Length];
            if (mark is 'r')
                for (int j = 0; j * .058 * second < step; j++)
                    strike(i * step + j * .058 * second, .3);
            else if (mark != '.')
                strike(i * step, char.IsUpper(mark) ? 1 : .5);
            if (mark is 'd')
                for (int j = 1; j < 3; j++)
                    strike(i * step - j * .045 * second, .25);
        }
        return this;
    }

    /// <summary>The bar from which the players become slower.</summary>
    public double slowsFrom { get; set; } = double.PositiveInfinity;

    /// <summary>The bars before which all players pause for a breath.</summary>
    public int[] breaths { get; set; } = [];

    /// <summary>How strongly all play, from 0 to 1, at certain bars. Between two of them the strength changes evenly.</summary>
    public (double bar, double force)[] strength { get; set; } = [(0, 1)];

    double seconds(double at)
    {
        double late = Math.Max(0, at - slowsFrom * bar),
            waited = breaths.Sum(breath => .4 * Math.Pow(Math.Clamp((at - breath * bar) / 1.5 + 1, 0, 1), 2));
        return (at + waited + late * late * .03) * 60 / beatsPerMinute;
    }

    double strengthAt(double at)
    {
        int next = Array.FindIndex(strength, point => point.bar * bar > at);
        if (next < 1)
            return strength[next < 0 ? ^1 : 0].force;
        var (from, to) = (strength[next - 1], strength[next]);
        return from.force + (to.force - from.force) * (at / bar - from.bar) / (to.bar - from.bar);
    }

    const double loudness = -18;

    /// <summary>Returns both channels at -18 LUFS. They begin and end in silence, so that the piece can be repeated at once.</summary>
    public (float[] left, float[] right) played(double hallSeconds = 2.3, double hallShare = .3)
    {
        int length = (int)((notes.Max(note => seconds(note.at + note.beats)) + hallSeconds + .8) * Tape.rate);
        float[][] pair() => [new float[length], new float[length]];
        float[][] near = pair(),
            far = pair(),
            desk = pair();

        // An instrument that is farther back is quieter itself, and is heard more through the hall.
        void seated(double behind)
        {
            float direct = (float)(1 - .7 * behind),
                echoed = (float)(hallShare * (.6 + behind));
            for (int side = 0; side < 2; side++)
            {
                for (int i = 0; i < length; i++)
                {
                    near[side][i] += direct * desk[side][i];
                    far[side][i] += echoed * desk[side][i];
                }
                Array.Clear(desk[side]);
            }
        }

        foreach (var group in notes.GroupBy(note => note.instrument))
        {
            foreach (var note in group)
            {
                double at = seconds(note.at),
                    force = note.force * strengthAt(note.at) * (.95 + .1 * chance.NextDouble());
                note.instrument.play(
                    desk[0],
                    desk[1],
                    Math.Max(0, at + .013 + .014 * chance.NextDouble()),
                    note.key,
                    seconds(note.at + note.beats) - at,
                    force,
                    chance
                );
            }
            seated(group.Key.behind);
        }
        foreach (var (at, sound, force, seat) in strokes)
        {
            // Strokes are short, so they must be louder to be heard among the other instruments.
            double struck = 2.5 * force * strengthAt(at);
            float toLeft = (float)(struck * Math.Sqrt((1 - seat) / 2)),
                toRight = (float)(struck * Math.Sqrt((1 + seat) / 2));
            int start = (int)((seconds(at) + .02) * Tape.rate);
            for (int i = 0; i < sound.samples.Length && start + i < length; i++)
            {
                desk[0][start + i] += sound.samples[i] * toLeft;
                desk[1][start + i] += sound.samples[i] * toRight;
            }
        }
        seated(.5);
        return inHall(near, far, new(hallSeconds));
    }

    static (float[], float[]) inHall(float[][] near, float[][] far, Hall hall)
    {
        int length = near[0].Length;
        for (int i = 0; i < length; i++)
        {
            var (left, right) = hall.sound(far[0][i], far[1][i]);
            double edge = Math.Min(1, (length - i) / (1.2 * Tape.rate));
            near[0][i] = (float)((near[0][i] + left) * edge);
            near[1][i] = (float)((near[1][i] + right) * edge);
        }
        // As from a good seat in the hall: clear high tones, and not too much bass.
        float[][] heard =
        [
            .. near.Select(side =>
                Tape.of(side).with(Tape.of(side).high(1500, .5), 0, .7).with(Tape.of(side).low(160, .5), 0, -.3).high(35).samples
            ),
        ];
        Loudness.raise(loudness - Loudness.whole(heard), heard);
        return (heard[0], heard[1]);
    }
}
