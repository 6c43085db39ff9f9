namespace Orvane.Stage;

/// <summary>A coloured stripe along a line. `from` and `to` are the distances of its edges from the line. Positive distances are to the
/// right of the line, which is the inside of an outline. Several bands together make a pattern: a road, for example, is a wide dark band
/// with a narrower pale one on it.</summary>
public readonly record struct Band(float from, float to, Color color, float dash = 0, float gap = 0)
{
    /// <summary>Returns a band with the line in its middle.</summary>
    public static Band wide(float width, Color color, float dash = 0, float gap = 0) => new(-width / 2, width / 2, color, dash, gap);

    internal float reach => MathF.Max(MathF.Abs(from), MathF.Abs(to));
}

/// <summary>Parallel stripes over an area. `degrees` is their angle to the horizontal.</summary>
public readonly record struct Stripes(Color color, float width, float gap, float degrees = 45);

/// <summary>Small drawings that are scattered over an area, such as trees. The point (0, 0) of a drawing is its middle. `margin` is the
/// smallest distance between a drawing and the edge of the area.</summary>
public sealed record Scatter(IReadOnlyList<Sketch> drawings, float distance, float margin = 0, int seed = 0);
