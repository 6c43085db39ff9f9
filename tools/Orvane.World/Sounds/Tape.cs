namespace Orvane.World.Sounds;

/// <summary>A sound with one channel. Every operation changes the sound and returns it.</summary>
sealed class Tape(double seconds)
{
    public const int rate = 44100;

    public float[] samples { get; private set; } = new float[(int)(seconds * rate)];
    public double length => samples.Length / (double)rate;

    /// <summary>Makes a sound from a function. `wave` returns the sample at a time in seconds.</summary>
    public static Tape of(double seconds, Func<double, double> wave)
    {
        Tape tape = new(seconds);
        for (int i = 0; i < tape.samples.Length; i++)
            tape.samples[i] = (float)wave(i / (double)rate);
        return tape;
    }

    public static Tape of(float[] samples) => new(0) { samples = [.. samples] };

    public static Tape noise(double seconds, int seed)
    {
        Random chance = new(seed);
        return of(seconds, _ => chance.NextDouble() * 2 - 1);
    }

    /// <summary>A tone whose pitch may change. `shape` turns its phase, from 0 to 1, into a wave.</summary>
    public static Tape tone(double seconds, Func<double, double> pitch, Func<double, double>? shape = null)
    {
        double phase = 0;
        return of(seconds, time =>
        {
            phase += pitch(time) / rate;
            phase -= Math.Floor(phase);
            return shape?.Invoke(phase) ?? Math.Sin(2 * Math.PI * phase);
        });
    }

    /// <summary>Adds one overtone of something that was struck. It sinks to about a third within `time`, in seconds.</summary>
    public Tape ringing(double pitch, double strength, double time)
    {
        double turn = 2 * Math.PI * pitch / rate,
            keep = Math.Exp(-1 / (time * rate)),
            fall = 2 * keep * Math.Cos(turn),
            last = -Math.Sin(turn) / keep,
            before = -Math.Sin(2 * turn) / (keep * keep);
        for (int i = 0; i < samples.Length && i < time * 9 * rate; i++)
        {
            (before, last) = (last, fall * last - keep * keep * before);
            samples[i] += (float)(strength * last);
        }
        return this;
    }

    public Tape shaped(Func<double, double> volume)
    {
        for (int i = 0; i < samples.Length; i++)
            samples[i] *= (float)volume(i / (double)rate);
        return this;
    }

    /// <summary>Makes the sound sink to about a third within `time`, in seconds.</summary>
    public Tape dying(double time, double attack = .001) => shaped(t => Math.Min(1, t / attack) * Math.Exp(-t / time));

    public Tape fading(double start, double end) =>
        shaped(t => Math.Min(1, Math.Min(start <= 0 ? 1 : t / start, end <= 0 ? 1 : (length - t) / end)));

    public Tape louder(double factor) => shaped(_ => factor);

    /// <summary>Rounds off the loudest parts, as an old loudspeaker does.</summary>
    public Tape driven(double force)
    {
        for (int i = 0; i < samples.Length; i++)
            samples[i] = (float)Math.Tanh(samples[i] * force);
        return this;
    }

    public Tape with(Tape other, double at = 0, double volume = 1)
    {
        int start = (int)(at * rate);
        if (start + other.samples.Length > samples.Length)
        {
            float[] longer = new float[start + other.samples.Length];
            samples.CopyTo(longer, 0);
            samples = longer;
        }
        for (int i = 0; i < other.samples.Length; i++)
            samples[start + i] += (float)(other.samples[i] * volume);
        return this;
    }

    public Tape low(double edge, double steepness = .7) =>
        filtered(edge, steepness, (w, _) => ((1 - Math.Cos(w)) / 2, 1 - Math.Cos(w), (1 - Math.Cos(w)) / 2));

    public Tape high(double edge, double steepness = .7) =>
        filtered(edge, steepness, (w, _) => ((1 + Math.Cos(w)) / 2, -1 - Math.Cos(w), (1 + Math.Cos(w)) / 2));

    public Tape band(double middle, double narrow) => filtered(middle, narrow, (_, alpha) => (alpha, 0, -alpha));

    Tape filtered(double edge, double q, Func<double, double, (double, double, double)> weights)
    {
        double w = 2 * Math.PI * edge / rate,
            alpha = Math.Sin(w) / (2 * q),
            a0 = 1 + alpha,
            a1 = -2 * Math.Cos(w) / a0,
            a2 = (1 - alpha) / a0;
        var (b0, b1, b2) = weights(w, alpha);
        double x1 = 0,
            x2 = 0,
            y1 = 0,
            y2 = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            double x = samples[i],
                y = (b0 * x + b1 * x1 + b2 * x2) / a0 - a1 * y1 - a2 * y2;
            (x2, x1, y2, y1) = (x1, x, y1, y);
            samples[i] = (float)y;
        }
        return this;
    }

    /// <summary>Cuts the sound to the given length and adds the rest to its beginning, so that an echo goes on
    /// when the sound is played in a loop.</summary>
    public Tape closed(double seconds)
    {
        int end = (int)(seconds * rate);
        for (int i = end; i < samples.Length; i++)
            samples[i - end] += samples[i];
        samples = samples[..Math.Min(end, samples.Length)];
        return this;
    }

    /// <summary>Cuts noise to the given length and blends the rest into its beginning, so that it can be played in a loop. Noise does not
    /// die away like an echo, so `closed` would make its beginning louder.</summary>
    public Tape joined(double seconds)
    {
        int end = (int)(seconds * rate),
            over = samples.Length - end;
        for (int i = 0; i < over; i++)
        {
            double part = i / (double)over;
            samples[i] = (float)(samples[i] * Math.Sqrt(part) + samples[end + i] * Math.Sqrt(1 - part));
        }
        samples = samples[..end];
        return this;
    }

    /// <summary>Adds the echo of a hall or a valley.</summary>
    public Tape inRoom(double seconds, double share)
    {
        Tape other = of(samples);
        inRoom(this, other, seconds, share);
        return with(other).louder(.5);
    }

    /// <summary>Adds the echo of one hall to both channels.</summary>
    public static void inRoom(Tape left, Tape right, double seconds, double share)
    {
        Hall hall = new(seconds);
        foreach (Tape ear in (Tape[])[left, right])
            ear.with(new(seconds), ear.length);
        for (int i = 0; i < left.samples.Length; i++)
        {
            var (backLeft, backRight) = hall.sound(left.samples[i], right.samples[i]);
            left.samples[i] += (float)(share * backLeft);
            right.samples[i] += (float)(share * backRight);
        }
    }

    /// <summary>Brings the loudest moment to the given loudness, in LUFS.</summary>
    public Tape level(double decibels)
    {
        high(45);
        Loudness.raise(decibels - Loudness.peak(samples), samples);
        // Cuts off the end of the echo, which is too quiet to be heard.
        samples = samples[..Math.Min(samples.Length, Array.FindLastIndex(samples, sample => Math.Abs(sample) > .002f) + rate / 25)];
        return fading(.0005, .04);
    }
}
