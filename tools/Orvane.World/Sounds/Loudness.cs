namespace Orvane.World.Sounds;

/// <summary>Measures how loud a sound is to the ear, in LUFS as broadcasters do (ITU-R BS.1770), and
/// changes sounds to a given loudness.</summary>
static class Loudness
{
    const int tenth = Tape.rate / 10,
        step = 64;

    /// <summary>A little below full scale, because peaks can grow when the sound is packed and played.</summary>
    const double highest = .8;

    /// <summary>Returns the power of stretches of 0.4 seconds. A new one begins every 0.1 seconds.</summary>
    static double[] powers(float[][] channels)
    {
        double[] tenths = new double[channels[0].Length / tenth + 4];
        foreach (float[] channel in channels)
        {
            // Weights the tones like the ear: the head makes high ones louder, and the lowest hardly count.
            Tape heard = Tape.of(channel).with(Tape.of(channel).high(1700), 0, .585).high(38, .5);
            for (int i = 0; i < heard.samples.Length; i++)
                tenths[i / tenth] += heard.samples[i] * heard.samples[i] / (4d * tenth);
        }
        return [.. Enumerable.Range(0, tenths.Length - 3).Select(i => tenths[i] + tenths[i + 1] + tenths[i + 2] + tenths[i + 3])];
    }

    static double decibels(double power) => 10 * Math.Log10(power + 1e-12) - .69;

    /// <summary>The loudness of the loudest moment.</summary>
    public static double peak(params float[][] channels) => decibels(powers(channels).Max());

    /// <summary>The loudness of the whole piece. Pauses do not count.</summary>
    public static double whole(params float[][] channels)
    {
        double[] heard = [.. powers(channels).Where(power => decibels(power) > -70)];
        double least = heard.Average() / 10;
        return decibels(heard.Where(power => power > least).Average());
    }

    /// <summary>Makes all channels louder by the same amount. Where a peak would be cut off, the volume sinks a
    /// little before it and returns slowly.</summary>
    public static void raise(double decibels, params float[][] channels)
    {
        double gain = Math.Pow(10, decibels / 20);
        int length = channels[0].Length;
        double[] room = new double[length / step + 2];
        for (int i = 0; i < room.Length; i++)
        {
            double peak = 1e-9;
            foreach (float[] channel in channels)
                for (int j = i * step; j < Math.Min(length, (i + 1) * step); j++)
                    peak = Math.Max(peak, Math.Abs(channel[j]) * gain);
            room[i] = Math.Min(1, highest / peak);
        }
        double[] tight = [.. room.Select((_, i) => room[Math.Max(0, i - 2)..Math.Min(room.Length, i + 4)].Min())];
        for (int i = 1; i < tight.Length; i++)
            tight[i] = Math.Min(tight[i], tight[i - 1] + (1 - tight[i - 1]) * .02);
        double[] smooth = [.. tight.Select((_, i) => tight[Math.Max(0, i - 1)..Math.Min(tight.Length, i + 2)].Average())];
        foreach (float[] channel in channels)
            for (int i = 0; i < length; i++)
            {
                double part = i % step / (double)step;
                channel[i] *= (float)(gain * (smooth[i / step] * (1 - part) + smooth[i / step + 1] * part));
            }
    }
}
