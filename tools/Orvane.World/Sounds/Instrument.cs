namespace Orvane.World.Sounds;

/// How an instrument sounds: its overtones when played softly and loudly, and how a note begins and ends.
sealed record Instrument(Func<int, double, double> soft, Func<int, double, double> loud, double attack, double release)
{
    public int players { get; init; } = 1;
    public double vibrato { get; init; }
    public double breath { get; init; }

    /// Strings that are plucked and metal that is struck ring by themselves for so long.
    public double rings { get; init; }
    public double volume { get; init; } = 1;

    /// -1 is left, 1 right.
    public double seat { get; init; }

    static double hump(double frequency, double middle, double wide) => Math.Exp(-Math.Pow(Math.Log(frequency / middle) / wide, 2));
    static double wood(double f) => .35 + hump(f, 290, .35) + .8 * hump(f, 520, .4) + .5 * hump(f, 1150, .4) + .45 * hump(f, 2700, .4);

    public static readonly Instrument
        violins = new((k, f) => wood(f) / Math.Pow(k, 1.5), (k, f) => wood(f) / Math.Pow(k, 1.05), .09, .16) { players = 5, vibrato = .13, volume = .5, seat = -.45 },
        violas = new((k, f) => wood(f) / Math.Pow(k, 1.6), (k, f) => wood(f) / Math.Pow(k, 1.15), .11, .2) { players = 4, vibrato = .11, volume = .5, seat = .2 },
        cellos = new((k, f) => wood(f * 1.6) / Math.Pow(k, 1.5), (k, f) => wood(f * 1.6) / Math.Pow(k, 1.1), .08, .18) { players = 3, vibrato = .12, volume = .6, seat = .45 },
        shortCellos = cellos with { attack = .012, release = .07, vibrato = 0 },
        basses = new((k, f) => wood(f * 2.2) / Math.Pow(k, 1.5), (k, f) => wood(f * 2.2) / Math.Pow(k, 1.1), .06, .16) { players = 2, volume = .75, seat = .55 },
        pizzicato = new((k, f) => wood(f * 1.8) / Math.Pow(k, 1.9), (k, f) => wood(f * 1.8) / Math.Pow(k, 1.2), .004, .08) { players = 2, rings = .28, volume = 1, seat = .5 },
        clarinet = new((k, f) => k % 2 == 1 ? 1 / Math.Pow(k, 1.5) : .06 / k, (k, f) => k % 2 == 1 ? 1 / Math.Pow(k, 1.05) * (.4 + hump(f, 1500, .8)) : .2 / k, .035, .07) { vibrato = .02, breath = .006, volume = .62, seat = -.12 },
        flute = new((k, _) => k switch { 1 => 1, 2 => .3, 3 => .1, _ => .04 / k }, (k, _) => k switch { 1 => 1, 2 => .55, 3 => .25, _ => .12 / k }, .05, .09) { vibrato = .1, breath = .02, volume = .6, seat = -.2 },
        oboe = new((k, f) => (.2 + hump(f, 1150, .4) + .4 * hump(f, 3000, .3)) / Math.Pow(k, .6), (k, f) => (.2 + hump(f, 1250, .45) + .6 * hump(f, 3000, .35)) / Math.Pow(k, .45), .03, .07) { vibrato = .08, volume = .42, seat = .06 },
        bassoon = new((k, f) => (.15 + hump(f, 460, .4) + .25 * hump(f, 1200, .3)) / Math.Pow(k, .5), (k, f) => (.2 + hump(f, 500, .5) + .4 * hump(f, 1250, .4)) / Math.Pow(k, .4), .03, .08) { vibrato = .04, volume = .5, seat = .16 },
        horns = new((k, f) => (.3 + hump(f, 380, .7)) / Math.Pow(k, 1.9), (k, f) => (.3 + hump(f, 480, .9)) / Math.Pow(k, 1.15), .06, .14) { players = 2, vibrato = .01, volume = .72, seat = -.35 },
        trumpets = new((k, f) => (.3 + hump(f, 1100, .8)) / Math.Pow(k, 1.4), (k, f) => (.35 + hump(f, 1500, .9)) / Math.Pow(k, .75), .025, .09) { players = 2, vibrato = .03, volume = .4, seat = .25 },
        trombones = new((k, f) => (.3 + hump(f, 480, .7)) / Math.Pow(k, 1.4), (k, f) => (.3 + hump(f, 700, .9)) / Math.Pow(k, .85), .04, .12) { players = 2, volume = .45, seat = .35 },
        tuba = new((k, f) => (.4 + hump(f, 240, .6)) / Math.Pow(k, 1.8), (k, f) => (.4 + hump(f, 300, .7)) / Math.Pow(k, 1.2), .05, .1) { volume = .75, seat = .3 },
        harp = new((k, _) => 1 / Math.Pow(k, 2.2), (k, _) => 1 / Math.Pow(k, 1.3), .003, .5) { rings = .75, volume = .9, seat = -.55 },
        celesta = new((k, _) => k is 1 ? 1 : k is 4 ? .28 : 0, (k, _) => k is 1 ? 1 : k is 4 ? .4 : k is 10 ? .12 : 0, .002, .5) { rings = .9, volume = .45, seat = .4 },
        harmonium = new((k, f) => (.4 + hump(f, 800, .8)) / Math.Pow(k, 1.1), (k, f) => (.4 + hump(f, 1000, .8)) / Math.Pow(k, .9), .12, .12) { players = 2, volume = .3, seat = .1 };

    const int size = 2048;
    static readonly System.Collections.Concurrent.ConcurrentDictionary<(Instrument, int), (float[] soft, float[] loud)> waves = new();

    /// The waves of one pitch; the body of an instrument colours high notes otherwise than low ones.
    (float[] soft, float[] loud) wavesOf(int key) => waves.GetOrAdd((this, key), _ => (wave(soft, pitch(key)), wave(loud, pitch(key))));

    public static double pitch(double key) => 440 * Math.Pow(2, (key - 69) / 12);

    static float[] wave(Func<int, double, double> overtone, double pitch)
    {
        double[] sum = new double[size];
        double power = 0;
        for (int k = 1; k <= 48 && k * pitch < 15000; k++)
        {
            double strength = overtone(k, k * pitch);
            power += strength * strength;
            if (strength > 0)
                for (int i = 0; i < size; i++) sum[i] += strength * Math.Sin(2 * Math.PI * k * i / size + k * k * .7);
        }
        return [.. sum.Select(value => (float)(value / Math.Sqrt(power / 2) * .25))];
    }

    /// Adds a note to both channels. `force` is 0 to 1.
    public void play(float[] left, float[] right, double at, int key, double seconds, double force, Random chance)
    {
        var (soft, loud) = wavesOf(key);
        double tail = rings > 0 ? Math.Max(seconds, rings * 2.5) : seconds;
        int start = (int)(at * Tape.rate), count = Math.Min((int)((tail + release * 3) * Tape.rate), left.Length - start);
        for (int player = 0; player < players; player++)
        {
            double place = Math.Clamp(seat + (players == 1 ? 0 : (player / (players - 1d) - .5) * .4), -1, 1), toLeft = Math.Sqrt((1 - place) / 2), toRight = Math.Sqrt((1 + place) / 2);
            double tuned = pitch(key + (players == 1 ? 0 : (chance.NextDouble() - .5) * .16)) / Tape.rate * size, phase = chance.NextDouble() * size;
            double trembles = 2 * Math.PI * (5.1 + chance.NextDouble() * .8) / Tape.rate, swing = chance.NextDouble() * 6, late = players == 1 ? 0 : chance.NextDouble() * .012;
            double strength = volume * force / Math.Sqrt(players), noise = 0;
            for (int i = 0; i < count; i++)
            {
                double time = i / (double)Tape.rate - late;
                if (time < 0) continue;
                double bend = vibrato == 0 ? 0 : vibrato * Math.Min(1, time * 2.2) * Math.Sin(swing + trembles * i);
                phase += tuned * (1 + bend * .0578);
                if (phase >= size) phase -= size;
                int cell = (int)phase;
                double part = phase - cell, envelope = Math.Min(1, time / attack), bright = force * (rings > 0 ? Math.Exp(-time * 5) : .35 + .65 * Math.Min(1, time / (attack * 2.5)));
                if (rings > 0) envelope *= Math.Exp(-time / rings);
                if (time > tail) envelope *= Math.Exp(-(time - tail) / (release * .45));
                int next = (cell + 1) % size;
                double sample = (1 - bright) * (soft[cell] + part * (soft[next] - soft[cell])) + bright * (loud[cell] + part * (loud[next] - loud[cell]));
                if (breath > 0)
                {
                    noise += .25 * (chance.NextDouble() * 2 - 1 - noise);
                    sample += noise * breath * 4;
                }
                sample *= envelope * strength;
                left[start + i] += (float)(sample * toLeft);
                right[start + i] += (float)(sample * toRight);
            }
        }
    }
}
