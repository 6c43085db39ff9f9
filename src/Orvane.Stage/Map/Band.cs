namespace Orvane.Stage;

/// <summary>A stripe along a line. `from` and `to` are distances from the line, positive to its right as you follow it; on
/// an outline, this is inwards. Several bands make a pattern: a road is a dark band with a pale one on it, a railway a
/// thin band with short wide dashes.</summary>
public readonly record struct Band(float from, float to, Color color, float dash = 0, float gap = 0)
{
    /// <summary>Returns a band that covers both sides of the line equally.</summary>
    public static Band wide(float width, Color color, float dash = 0, float gap = 0) => new(-width / 2, width / 2, color, dash, gap);

    internal float reach => MathF.Max(MathF.Abs(from), MathF.Abs(to));
}

/// <summary>Parallel stripes over an area. `degrees` is their angle to the horizontal.</summary>
public readonly record struct Stripes(Color color, float width, float gap, float degrees = 45);

/// <summary>Small drawings that are scattered over an area, such as trees, peaks or furrows. Each drawing has (0, 0) as its middle, and
/// `margin` keeps it away from the area's edge.</summary>
public sealed record Scatter(IReadOnlyList<Sketch> drawings, float distance, float margin = 0, int seed = 0);
