namespace Orvane.Stage;

/// <summary>One stripe along a line, from one distance to another: to its right as one follows it, inwards on an outline.
/// Several make a pattern: a road is a dark band with a pale one on it, a railway a thin band with short wide dashes.</summary>
public readonly record struct Band(float from, float to, Color color, float dash = 0, float gap = 0)
{
    /// <summary>On both sides of the line.</summary>
    public static Band wide(float width, Color color, float dash = 0, float gap = 0) => new(-width / 2, width / 2, color, dash, gap);

    internal float reach => MathF.Max(MathF.Abs(from), MathF.Abs(to));
}

/// <summary>Parallel stripes over an area, in degrees from level.</summary>
public readonly record struct Stripes(Color color, float width, float gap, float degrees = 45);

/// <summary>Small drawings strewn over an area, each whole within it:
/// trees, peaks, furrows. Each drawing has (0, 0) as its middle.</summary>
public sealed record Scatter(IReadOnlyList<Sketch> drawings, float distance, float margin = 0, int seed = 0);
