namespace Orvane.Rules;

/// <summary>Knuth's subtractive generator. It is written out here because saved wars rely on exactly this sequence. The seed and the number
/// of raw values drawn are its whole state.</summary>
public sealed class RandomGenerator
{
    const int M = int.MaxValue;

    readonly int[] words = new int[56];
    int i;
    int j = 21;

    public int seed { get; }
    public long draws { get; private set; }

    public RandomGenerator(int seed, long draws = 0)
    {
        this.seed = seed;
        int mj = 161803398 - (seed == int.MinValue ? int.MaxValue : Math.Abs(seed));
        int mk = 1;
        words[55] = mj;
        for (int k = 1; k < 55; k++)
        {
            int n = 21 * k % 55;
            words[n] = mk;
            mk = mj - mk;
            if (mk < 0)
                mk += M;
            mj = words[n];
        }
        for (int round = 0; round < 4; round++)
        for (int k = 1; k < 56; k++)
        {
            words[k] = unchecked(words[k] - words[1 + (k + 30) % 55]);
            if (words[k] < 0)
                words[k] += M;
        }
        while (this.draws < draws)
            raw();
    }

    /// <summary>A number from 0 to 2^31 - 2.</summary>
    public int raw()
    {
        draws++;
        if (++i == 56)
            i = 1;
        if (++j == 56)
            j = 1;
        int value = unchecked(words[i] - words[j]);
        if (value == M)
            value--;
        if (value < 0)
            value += M;
        return words[i] = value;
    }

    /// <summary>A number from 0 up to, but not including, 1.</summary>
    public double sample() => raw() * (1.0 / M);

    public int range(int min, int max)
    {
        long width = (long)max - min + 1;
        ArgumentOutOfRangeException.ThrowIfNegative(width, nameof(max));
        return width <= M ? (int)((long)(sample() * width) + min) : (int)((long)(wideSample() * width) + min);
    }

    // A range this wide contains more numbers than one raw value can reach, so a second raw value decides the sign.
    double wideSample()
    {
        int value = raw();
        if (raw() % 2 == 0)
            value = -value;
        return (value + (M - 1.0)) / (2 * (uint)M - 1);
    }
}
