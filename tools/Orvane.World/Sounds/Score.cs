namespace Orvane.World.Sounds;

/// A piece of music on its way to the hall: who plays what at which beat.
sealed class Score(double beatsPerMinute, double bar, int transposed = 0)
{
    readonly List<(double at, double beats, Instrument instrument, int key, double force)> notes = [];
    readonly List<(double at, Tape sound, double force, double seat)> strokes = [];
    readonly Random chance = new(1911);

    /// The beat at which a bar begins.
    public double this[int number] => number * bar;

    void add(double at, double beats, Instrument instrument, int key, double force) => notes.Add((at, beats, instrument, key + transposed, force));

    /// A written voice. `held` is the part of each note that sounds.
    public Score melody(int atBar, Instrument instrument, string voice, double force, int shifted = 0, double held = .97)
    {
        foreach (string measure in voice.Split('|'))
            if (Math.Abs(Harmony.notes(measure).Sum(note => note.beats) % bar) > .001) throw new FormatException($"No whole bar: {measure}");
        double at = this[atBar];
        foreach (var (key, beats) in Harmony.notes(voice))
        {
            // The first beat of a bar weighs more, and a phrase of four bars swells and sinks.
            if (key is { } tone) add(at, beats * held, instrument, tone + shifted, force * (at % bar < .01 ? 1.04 : .97) * (.93 + .13 * Math.Sin(Math.PI * (at / bar % 4) / 4)));
            at += beats;
        }
        return this;
    }

    /// Chords that lie under the melody.
    public Score pad(int atBar, Instrument instrument, string chords, int low, int high, int voices, double force)
    {
        int[]? last = null;
        foreach (Chord chord in Harmony.chords(chords, bar))
        {
            last = Harmony.voiced(chord, last?.Length == voices ? last : null, low, high, voices);
            foreach (int key in last) add(this[atBar] + chord.at, chord.beats * .99, instrument, key, force);
        }
        return this;
    }

    /// Short chords on the given beats of each bar.
    public Score beats(int atBar, Instrument instrument, string chords, int low, int high, int voices, double force, double beats, params double[] moments)
    {
        int[]? last = null;
        foreach (Chord chord in Harmony.chords(chords, bar))
        {
            last = Harmony.voiced(chord, last?.Length == voices ? last : null, low, high, voices);
            foreach (double moment in momentsIn(chord, moments))
                foreach (int key in last) add(this[atBar] + moment, beats, instrument, key, force);
        }
        return this;
    }

    IEnumerable<double> momentsIn(Chord chord, double[] moments) =>
        Enumerable.Range(0, (int)Math.Ceiling((chord.at + chord.beats) / bar) + 1).SelectMany(number => moments.Select(moment => number * bar + moment)).Where(at => at >= chord.at - .001 && at < chord.at + chord.beats - .001);

    /// The lowest voice: root and fifth in turn, on the given beats.
    public Score bass(int atBar, Instrument instrument, string chords, double force, double beats, params double[] moments)
    {
        foreach (Chord chord in Harmony.chords(chords, bar))
        {
            int turn = 0;
            foreach (double moment in momentsIn(chord, moments))
            {
                int tone = turn++ % 2 == 0 || chord.bass != chord.root ? chord.bass : (chord.root + (chord.tones.Contains((chord.root + 7) % 12) ? 7 : 6)) % 12;
                add(this[atBar] + moment, beats, instrument, 33 + (tone + 3) % 12, force);
            }
        }
        return this;
    }

    /// Broken chords: each step is a tone of the chord, counted upwards from the lowest.
    public Score broken(int atBar, Instrument instrument, string chords, int lowest, double step, double force, double held, params int[] steps)
    {
        foreach (Chord chord in Harmony.chords(chords, bar))
        {
            int first = lowest + ((chord.bass - lowest) % 12 + 12) % 12;
            List<int> ladder = [first, .. Enumerable.Range(first + 3, 40).Where(key => chord.tones.Contains(key % 12))];
            for (int i = 0; i * step < chord.beats - .001; i++)
                add(this[atBar] + chord.at + i * step, held, instrument, ladder[steps[i % steps.Length]], force * (i == 0 ? 1.1 : .95));
        }
        return this;
    }

    /// Drums: one letter for each step of the pattern, capitals louder, dots silent.
    public Score drum(int atBar, int bars, Func<double, Tape> stroke, string pattern, double force, double seat = .1)
    {
        double step = bar / pattern.Length;
        Dictionary<char, Tape> known = [];
        for (int i = 0; i < bars * pattern.Length; i++)
            if (pattern[i % pattern.Length] is var mark && mark != '.')
            {
                double strength = char.IsUpper(mark) ? 1 : .5;
                if (!known.TryGetValue(mark, out Tape? sound)) known[mark] = sound = stroke(strength);
                strokes.Add((this[atBar] + i * step, sound, force * strength * (.93 + .14 * chance.NextDouble()), seat));
            }
        return this;
    }

    /// From this bar on the players take their time.
    public double slowsFrom { get; set; } = double.PositiveInfinity;

    double seconds(double at)
    {
        double late = Math.Max(0, at - slowsFrom * bar);
        return (at + late * late * .03) * 60 / beatsPerMinute;
    }

    public (float[] left, float[] right) played(double hallSeconds = 2.3, double hallShare = .3)
    {
        double end = notes.Max(note => seconds(note.at + note.beats)) + hallSeconds + .8;
        float[][] desks = [new float[(int)(end * Tape.rate)], new float[(int)(end * Tape.rate)]];
        object gate = new();
        // Each group has its own dice: the order in which they are done does not change what they play.
        Parallel.ForEach(notes.GroupBy(note => note.instrument).Select((group, number) => (group, number)), desk =>
        {
            float[] left = new float[desks[0].Length], right = new float[left.Length];
            Random own = new(desk.number);
            foreach (var note in desk.group)
                note.instrument.play(left, right, Math.Max(0, seconds(note.at) + (own.NextDouble() - .5) * .014 + .02), note.key, seconds(note.at + note.beats) - seconds(note.at), note.force * (.95 + .1 * own.NextDouble()), own);
            lock (gate) parts[desk.number] = (left, right);
        });
        foreach (var (left, right) in parts.Values)
            for (int i = 0; i < left.Length; i++) (desks[0][i], desks[1][i]) = (desks[0][i] + left[i], desks[1][i] + right[i]);
        foreach (var (at, sound, force, seat) in strokes)
        {
            int start = (int)((seconds(at) + .02) * Tape.rate);
            for (int i = 0; i < sound.samples.Length && start + i < desks[0].Length; i++)
            {
                desks[0][start + i] += (float)(sound.samples[i] * force * Math.Sqrt((1 - seat) / 2));
                desks[1][start + i] += (float)(sound.samples[i] * force * Math.Sqrt((1 + seat) / 2));
            }
        }
        return inHall(desks[0], desks[1], hallSeconds, hallShare);
    }

    // In the order of the desks, so that the sum is always the same.
    readonly SortedDictionary<int, (float[] left, float[] right)> parts = [];

    static (float[], float[]) inHall(float[] left, float[] right, double seconds, double share)
    {
        Hall hall = new(seconds);
        double power = 0;
        for (int i = 0; i < left.Length; i++)
        {
            var (backLeft, backRight) = hall.sound(left[i], right[i]);
            (left[i], right[i]) = ((float)(left[i] + share * backLeft), (float)(right[i] + share * backRight));
            power += left[i] * left[i] + right[i] * right[i];
        }
        double gain = .115 / Math.Sqrt(power / left.Length / 2);
        for (int i = 0; i < left.Length; i++)
        {
            // Begins and ends in silence: it may be played again at once.
            double edge = Math.Min(1, (left.Length - i) / (1.2 * Tape.rate));
            (left[i], right[i]) = (Tape.limited(left[i] * gain * edge), Tape.limited(right[i] * gain * edge));
        }
        return (left, right);
    }
}
