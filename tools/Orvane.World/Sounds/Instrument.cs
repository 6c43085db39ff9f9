namespace Orvane.World.Sounds;

/// <summary>The sound of an instrument: its overtones in soft and in loud notes, and how many seconds a
/// note takes to begin and to end.</summary>
sealed record Instrument(Func<int, double, double> soft, Func<int, double, double> loud, double attack, double release)
{
    public int players { get; init; } = 1;
    public double vibrato { get; init; }

    /// <summary>The noise of air, bow hair or felt, which is strongest when a note begins.</summary>
    public double breath { get; init; }

    /// <summary>How much louder a note is at its beginning.</summary>
    public double accent { get; init; }

    /// <summary>How often per second the bow changes its direction. 0 for a steady tone.</summary>
    public double trembles { get; init; }

    /// <summary>How many seconds a plucked or struck note rings at middle C. 0 for instruments that are bowed or blown.</summary>
    public double rings { get; init; }

    /// <summary>How stiff the strings are. The overtones of thick strings are higher than they should be.</summary>
    public double stiff { get; init; }
    public double volume { get; init; } = 1;

    /// <summary>The place on the stage: -1 is left, 1 is right.</summary>
    public double seat { get; init; }

    /// <summary>The distance: 0 is the edge of the stage, 1 the next room.</summary>
    public double behind { get; init; } = .3;

    static double hump(double frequency, double middle, double wide) => Math.Exp(-Math.Pow(Math.Log(frequency / middle) / wide, 2));

    static double wood(double f) =>
        (.3 + hump(f, 290, .3) + .8 * hump(f, 520, .35) + .5 * hump(f, 1150, .35) + .75 * hump(f, 2700, .45)) / (1 + Math.Pow(f / 7000, 2));

    static Func<int, double, double> bowed(double size, double falls) => (k, f) => wood(f * size) / Math.Pow(k, falls);

    static Func<int, double, double> brass(double middle, double wide, double falls) =>
        (k, f) => (.25 + hump(f, middle, wide)) / Math.Pow(k, falls) / (1 + Math.Pow(f / 6000, 2));

    static Func<int, double, double> reed(double middle, double wide, double second, double falls) =>
        (k, f) => (.15 + hump(f, middle, wide) + .5 * hump(f, second, .3)) / Math.Pow(k, falls) / (1 + Math.Pow(f / 3800, 3));

    public static readonly Instrument violins =
            new(bowed(1, 1.35), bowed(1, .85), .1, .2)
            {
                players = 6,
                vibrato = .16,
                breath = .012,
                volume = .5,
                seat = -.45,
                behind = .2,
            },
        violas =
            new(bowed(1.25, 1.4), bowed(1.25, .95), .12, .22)
            {
                players = 4,
                vibrato = .14,
                breath = .012,
                volume = .5,
                seat = .2,
            },
        cellos =
            new(bowed(1.8, 1.35), bowed(1.8, .9), .09, .22)
            {
                players = 4,
                vibrato = .14,
                breath = .012,
                volume = .58,
                seat = .45,
                behind = .2,
            },
        shortCellos = cellos with { attack = .014, release = .09, vibrato = 0, breath = .03, accent = .5 },
        basses =
            new(bowed(2.6, 1.35), bowed(2.6, .95), .08, .2)
            {
                players = 3,
                vibrato = .05,
                breath = .012,
                volume = .7,
                seat = .55,
            },
        tremolo = violins with { trembles = 11, vibrato = .05, attack = .2, breath = .03 },
        violin = violins with { players = 1, vibrato = .22, seat = -.2, behind = .1, volume = .46 },
        cello = cellos with { players = 1, vibrato = .2, seat = .2, behind = .1, volume = .55 },
        clarinet =
            new(
                (k, f) => k % 2 == 1 ? 1 / Math.Pow(k, 1.6) : .05 / k,
                (k, f) => k % 2 == 1 ? (.4 + hump(f, 1500, .8)) / Math.Pow(k, 1.05) : (.08 + .3 * hump(f, 2600, .6)) / k,
                .04,
                .08
            )
            {
                vibrato = .015,
                breath = .008,
                volume = .62,
                seat = -.12,
            },
        flute =
            new(
                (k, _) =>
                    k switch
                    {
                        1 => 1,
                        2 => .25,
                        3 => .12,
                        _ => .05 / k,
                    },
                (k, _) =>
                    k switch
                    {
                        1 => 1,
                        2 => .6,
                        3 => .3,
                        4 => .12,
                        _ => .2 / k,
                    },
                .06,
                .1
            )
            {
                vibrato = .1,
                breath = .05,
                volume = .56,
                seat = -.2,
            },
        oboe =
            new(reed(1150, .4, 3000, .6), reed(1250, .5, 3000, .4), .035, .08)
            {
                vibrato = .09,
                breath = .006,
                volume = .4,
                seat = .06,
            },
        bassoon =
            new(reed(460, .4, 1200, .5), reed(500, .5, 1250, .4), .03, .08)
            {
                vibrato = .05,
                breath = .008,
                accent = .15,
                volume = .52,
                seat = .16,
            },
        horns =
            new(brass(380, .7, 1.8), brass(520, .9, 1.05), .06, .16)
            {
                players = 3,
                vibrato = .015,
                breath = .008,
                accent = .12,
                volume = .7,
                seat = -.35,
                behind = .6,
            },
        trumpets =
            new(brass(1000, .8, 1.3), brass(1600, .95, .7), .028, .1)
            {
                players = 2,
                vibrato = .03,
                breath = .008,
                accent = .25,
                volume = .42,
                seat = .25,
                behind = .5,
            },
        cornet = trumpets with { players = 1, vibrato = .07, accent = .12, seat = 0, behind = .4 },
        bugle = cornet with { vibrato = .03, volume = .55, seat = -.7, behind = 1 },
        trombones =
            new(brass(480, .7, 1.3), brass(750, 1, .8), .045, .13)
            {
                players = 3,
                vibrato = .01,
                breath = .006,
                accent = .2,
                volume = .46,
                seat = .35,
                behind = .5,
            },
        tuba =
            new(brass(240, .6, 1.7), brass(330, .8, 1.1), .05, .12)
            {
                breath = .008,
                accent = .15,
                volume = .72,
                seat = .3,
                behind = .5,
            },
        harmonium =
            new(brass(800, .8, 1.1), brass(1100, .8, .85), .12, .12)
            {
                players = 2,
                breath = .008,
                volume = .3,
                seat = .1,
            },
        pizzicato =
            new(bowed(1.5, 1.5), bowed(1.5, .95), .002, .25)
            {
                players = 3,
                rings = .3,
                breath = .05,
                volume = .62,
                seat = .5,
            },
        harp =
            new((k, _) => Math.Abs(Math.Sin(k * 1.1)) / Math.Pow(k, 1.6), (k, _) => Math.Abs(Math.Sin(k * 1.1)) / Math.Pow(k, 1), .002, .7)
            {
                rings = .9,
                breath = .02,
                volume = .66,
                seat = -.55,
            },
        piano =
            new(
                (k, f) => Math.Abs(Math.Sin(k * .39)) / Math.Pow(k, 1.7) / (1 + f / 3500),
                (k, f) => Math.Abs(Math.Sin(k * .39)) / Math.Pow(k, .9) / (1 + f / 5000),
                .0015,
                .14
            )
            {
                players = 2,
                rings = 1.1,
                stiff = .00035,
                breath = .07,
                volume = .65,
                seat = -.05,
                behind = .15,
            },
        celesta =
            new(
                (k, _) =>
                    k is 1 ? 1
                    : k is 4 ? .28
                    : 0,
                (k, _) =>
                    k is 1 ? 1
                    : k is 4 ? .4
                    : k is 10 ? .12
                    : 0,
                .002,
                .6
            )
            {
                rings = 1.1,
                breath = .03,
                volume = .45,
                seat = .4,
            };

    public static double pitch(double key) => 440 * Math.Pow(2, (key - 69) / 12);

    const int size = 4096,
        step = 32;
    static readonly float[] sine = [.. Enumerable.Range(0, size).Select(i => (float)Math.Sin(2 * Math.PI * i / size))];
    static readonly System.Collections.Concurrent.ConcurrentDictionary<(Instrument, int, int), (float[] soft, float[] loud)> waves = new();

    /// <summary>The waves of one pitch. The body of an instrument colours high notes in another way than low ones, and each player's
    /// instrument is a little different.</summary>
    (float[] soft, float[] loud) wavesOf(int key, int player) =>
        waves.GetOrAdd((this, key, player), _ => (wave(soft, pitch(key), player), wave(loud, pitch(key), player)));

    static float[] wave(Func<int, double, double> overtone, double pitch, int player)
    {
        double[] sum = new double[size];
        double power = 0;
        for (int k = 1; k <= 160 && k * pitch < 16000; k++)
        {
            double strength = overtone(k, k * pitch) * (1 + .3 * Math.Sin(Math.Log(k * pitch) * (6 + player) + player * 2.1));
            power += strength * strength;
            int from = (int)((k * k * .111 + player * k * .37) % 1 * size);
            for (int i = 0; i < size; i++)
                sum[i] += strength * sine[(from + k * i) & (size - 1)];
        }
        return [.. sum.Select(value => (float)(value / Math.Sqrt(power / 2) * .25))];
    }

    /// <summary>Adds a note to both channels. `at` and `seconds` are in seconds, `force` is from 0 to 1.</summary>
    public void play(float[] left, float[] right, double at, int key, double seconds, double force, Random chance)
    {
        for (int player = 0; player < players; player++)
        {
            float[] note = rings > 0 ? struck(key, seconds, force, player, chance) : held(key, seconds, force, player, chance);
            // On a piano the low notes come from the left and the high ones from the right.
            double place = Math.Clamp(
                    seat
                        + (
                            stiff > 0 ? (key - 60) * .012
                            : players == 1 ? 0
                            : (player / (players - 1d) - .5) * .45
                        ),
                    -1,
                    1
                ),
                strength = volume * force / Math.Sqrt(players);
            float toLeft = (float)(strength * Math.Sqrt((1 - place) / 2)),
                toRight = (float)(strength * Math.Sqrt((1 + place) / 2));
            int start = (int)((at + (players == 1 || rings > 0 ? 0 : chance.NextDouble() * .02)) * Tape.rate),
                count = Math.Min(note.Length, left.Length - start);
            for (int i = 0; i < count; i++)
            {
                left[start + i] += note[i] * toLeft;
                right[start + i] += note[i] * toRight;
            }
        }
    }

    static double eased(double part) =>
        part <= 0 ? 0
        : part >= 1 ? 1
        : part * part * (3 - 2 * part);

    /// <summary>A note that is blown or bowed.</summary>
    float[] held(int key, double seconds, double force, int player, Random chance)
    {
        var (soft, loud) = wavesOf(key, player);
        float[] note = new float[(int)((seconds + release * 3) * Tape.rate)];
        double tuned = pitch(key + (chance.NextDouble() - .5) * (players == 1 ? .04 : .18)) / Tape.rate * size,
            phase = chance.NextDouble() * size;
        double swing = chance.NextDouble() * 6,
            speed = 5 + chance.NextDouble() * .9,
            rise = Math.Min(attack, seconds * .5),
            drift = 0,
            air = 0,
            volume = 0,
            bright = 0;
        for (int i = 0; i < note.Length; i += step)
        {
            // These values change slowly, so they are computed only once every `step` samples.
            double time = i / (double)Tape.rate,
                wave = vibrato * Math.Clamp(time * 2.5 - .3, 0, 1) * Math.Sin(swing + 2 * Math.PI * speed * time),
                hit = accent * Math.Exp(-time / .07);
            double swell = Math.Min(1, seconds / 1.5) * Math.Sin(Math.PI * Math.Min(1, time / seconds));
            drift += .015 * (chance.NextDouble() - .5 - drift);
            double next = eased(time / rise) * (1 + hit + .2 * swell + wave + 3 * drift);
            if (trembles > 0)
                next *= .35 + .9 * Math.Abs(Math.Sin(swing + Math.PI * trembles * time));
            if (time > seconds)
                next *= Math.Exp(-(time - seconds) / (release * .45));
            double colour = Math.Clamp(
                Math.Sqrt(force) * (.4 + .6 * eased(time / (rise * 2.5))) * (1 + hit + .25 * swell + 1.5 * wave),
                0,
                1
            );
            double turn = tuned * (1 + .0578 * (wave + drift - .25 * Math.Exp(-time / .025))),
                hiss = breath * (1 + 5 * Math.Exp(-time / .03)),
                grow = (next - volume) / step,
                lighten = (colour - bright) / step;
            for (int j = i; j < Math.Min(i + step, note.Length); j++)
            {
                phase += turn;
                if (phase >= size)
                    phase -= size;
                int cell = (int)phase,
                    after = (cell + 1) & (size - 1);
                float part = (float)phase - cell,
                    low = soft[cell] + part * (soft[after] - soft[cell]),
                    high = loud[cell] + part * (loud[after] - loud[cell]);
                air += .4 * (chance.NextDouble() - .5 - air);
                note[j] = (float)((low + (bright += lighten) * (high - low) + air * hiss) * (volume += grow));
            }
        }
        return note;
    }

    /// <summary>A note that is plucked or struck. High overtones end first, and the second string of a key rings longer.</summary>
    float[] struck(int key, double seconds, double force, int player, Random chance)
    {
        double low = pitch(key + (player - (players - 1) / 2d) * .014),
            time = rings * Math.Pow(262 / low, .5) * (player == 0 ? 1 : 1.9),
            power = 0;
        List<(double pitch, double strength, double time)> overtones = [];
        for (int k = 1; k <= 60 && k * low < 14000; k++)
        {
            double high = k * low * Math.Sqrt(1 + stiff * k * k),
                strength = soft(k, high) + Math.Sqrt(force) * (loud(k, high) - soft(k, high));
            power += strength * strength;
            if (strength > .0005)
                overtones.Add((high, strength, time / (1 + .16 * (k - 1) + high / 5000)));
        }
        Tape note = new(Math.Min(time * 6, seconds + release * 6));
        foreach (var (high, strength, dies) in overtones)
            note.ringing(high, strength / Math.Sqrt(power / 2) * .3, dies);
        double felt = 0;
        for (int i = 0; i < Math.Min(note.samples.Length, Tape.rate / 12); i++)
        {
            felt += (.08 + .3 * force) * (chance.NextDouble() - .5 - felt);
            note.samples[i] += (float)(felt * breath * 4 * Math.Exp(-i / (.012 * Tape.rate)));
        }
        return note.shaped(t => Math.Min(1, t / attack) * (t > seconds ? Math.Exp(-(t - seconds) / release) : 1)).fading(0, .02).samples;
    }
}
