namespace Orvane.World.Map;

/// <summary>Smooth noise from hashes of whole numbers. It is the same on every machine, so the map is too.</summary>
static class Noise
{
    public static double at(double x, double y, double wavelength, uint seed)
    {
        double u = x / wavelength,
            v = y / wavelength;
        double left = Math.Floor(u),
            top = Math.Floor(v);
        double s = ease(u - left),
            t = ease(v - top);
        int i = (int)left,
            j = (int)top;
        double upper = mix(corner(i, j, seed), corner(i + 1, j, seed), s);
        double lower = mix(corner(i, j + 1, seed), corner(i + 1, j + 1, seed), s);
        return mix(upper, lower, t);
    }

    static double corner(int i, int j, uint seed)
    {
        uint h = seed * 0x9E3779B1u ^ (uint)i * 0x85EBCA77u ^ (uint)j * 0xC2B2AE3Du;
        h ^= h >> 15;
        h *= 0x2C1B3C6Du;
        h ^= h >> 12;
        h *= 0x297A2D39u;
        h ^= h >> 15;
        return h / (double)uint.MaxValue * 2 - 1;
    }

    static double ease(double t) => t * t * (3 - 2 * t);

    static double mix(double a, double b, double t) => a + (b - a) * t;
}
