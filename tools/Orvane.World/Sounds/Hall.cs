namespace Orvane.World.Sounds;

/// A concert hall of eight walls: each gives back what the others sent, later and duller.
sealed class Hall
{
    static readonly int[] distances = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    readonly float[][] walls = [.. distances.Select(distance => new float[distance])];
    readonly int[] places = new int[8];
    readonly double[] keeps, dull = new double[8], heard = new double[8];

    /// `seconds` until the sound is gone.
    public Hall(double seconds) => keeps = [.. distances.Select(distance => Math.Pow(.001, distance / (seconds * Tape.rate)))];

    public (double left, double right) sound(double left, double right)
    {
        double sum = 0;
        for (int i = 0; i < 8; i++)
        {
            heard[i] = walls[i][places[i]];
            sum += heard[i];
        }
        for (int i = 0; i < 8; i++)
        {
            double back = (heard[i] - sum / 4) * keeps[i];
            dull[i] += .55 * (back - dull[i]);
            walls[i][places[i]] = (float)(dull[i] + (i % 2 == 0 ? left : right) * .35);
            places[i] = (places[i] + 1) % walls[i].Length;
        }
        return (heard[0] + heard[2] - heard[4] + heard[6], heard[1] - heard[3] + heard[5] + heard[7]);
    }
}
