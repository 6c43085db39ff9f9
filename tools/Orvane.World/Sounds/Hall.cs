namespace Orvane.World.Sounds;

/// <summary>The echo of a concert hall: first single echoes from the stage, then sixteen walls that reflect the sound of each
/// other, later and duller each time.</summary>
sealed class Hall
{
    static readonly int[] distances = [1433, 1601, 1787, 1949, 2129, 2293, 2467, 2657, 2837, 3011, 3217, 3413, 3607, 3821, 4019, 4231];
    static readonly (double at, double share)[] first = [(.011, .5), (.019, -.42), (.029, .36), (.041, .3)];

    readonly float[][] walls;
    readonly double[] keeps,
        dull = new double[16],
        heard = new double[16];
    readonly int[] places = new int[16];
    readonly Corner[] corners = [new(347), new(307), new(113), new(131)];
    readonly float[][] stage = [new float[4096], new float[4096]];
    int now;

    /// <summary>Builds the hall. `seconds` is the time until a sound has died away.</summary>
    public Hall(double seconds)
    {
        // In a small room the walls are closer together.
        double size = Math.Clamp(seconds / 3, .2, 1);
        walls = [.. distances.Select(distance => new float[(int)(distance * size)])];
        keeps = [.. walls.Select(wall => Math.Pow(.001, wall.Length / (seconds * Tape.rate)))];
    }

    public (double left, double right) sound(double left, double right)
    {
        (stage[0][now], stage[1][now]) = ((float)left, (float)right);
        double nearLeft = 0,
            nearRight = 0;
        foreach (var (at, share) in first)
        {
            nearLeft +=
                share * stage[0][now - (int)(at * Tape.rate) & 4095] + share * .6 * stage[1][now - (int)(at * 1.23 * Tape.rate) & 4095];
            nearRight +=
                share * stage[1][now - (int)(at * 1.11 * Tape.rate) & 4095]
                + share * .6 * stage[0][now - (int)(at * 1.37 * Tape.rate) & 4095];
        }
        now = now + 1 & 4095;

        double toLeft = corners[2].scattered(corners[0].scattered(nearLeft)),
            toRight = corners[3].scattered(corners[1].scattered(nearRight)),
            sum = 0;
        for (int i = 0; i < 16; i++)
            sum += heard[i] = walls[i][places[i]];
        for (int i = 0; i < 16; i++)
        {
            dull[i] += .62 * ((heard[i] - sum / 8) * keeps[i] - dull[i]);
            walls[i][places[i]] = (float)(dull[i] + (i % 2 == 0 ? toLeft : toRight) * .3);
            places[i] = (places[i] + 1) % walls[i].Length;
        }
        double far(int side) =>
            heard[side]
            - heard[side + 2]
            + heard[side + 4]
            + heard[side + 6]
            - heard[side + 8]
            - heard[side + 10]
            + heard[side + 12]
            - heard[side + 14];
        return (nearLeft * .5 + far(0), nearRight * .5 + far(1));
    }

    /// <summary>Turns one echo into many.</summary>
    sealed class Corner(int distance)
    {
        readonly double[] echoes = new double[distance];
        int place;

        public double scattered(double sound)
        {
            double back = echoes[place],
                on = sound + .6 * back;
            echoes[place] = on;
            place = (place + 1) % distance;
            return back - .6 * on;
        }
    }
}
