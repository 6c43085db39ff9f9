namespace Orvane.Stage;

/// <summary>A line between two areas, or at the edge of a single area. `right` and `left` are the indexes of the areas on both sides, seen
/// in the direction of the points. `left` is -1 if there is no area. Each border is drawn only once, because it would look jagged if both
/// areas drew it.</summary>
public sealed record Border(IReadOnlyList<Vector2> points, int right, int left)
{
    /// <summary>Finds the borders between all these areas. Neighbouring areas must have exactly the same points along their common
    /// border.</summary>
    public static List<Border> between(IReadOnlyList<Vector2[]> outlines)
    {
        Dictionary<(Vector2 from, Vector2 to), int> owners = [];
        var turned = outlines.Select(outline => Outline.turn(outline) < 0 ? [.. outline.Reverse()] : outline).ToArray();
        for (int area = 0; area < turned.Length; area++)
        for (int i = 0; i < turned[area].Length; i++)
            owners[(turned[area][i], turned[area][(i + 1) % turned[area].Length])] = area;

        List<Border> borders = [];
        for (int area = 0; area < turned.Length; area++)
        {
            var outline = turned[area];
            int count = outline.Length;
            int other(int edge) => owners.GetValueOrDefault((outline[(edge + 1) % count], outline[edge % count]), -1);
            // Begins at a point where two borders meet, so that no border is divided into two parts.
            int start = Enumerable.Range(0, count).FirstOrDefault(i => other(i) != other(i + count - 1));
            for (int i = 0; i < count; )
            {
                int neighbour = other(start + i),
                    length = 1;
                while (i + length < count && other(start + i + length) == neighbour)
                    length++;
                // Both neighbours contain this border, so it is added only for the one with the lower index.
                if (neighbour < 0 || area < neighbour)
                    borders.Add(new([.. Enumerable.Range(start + i, length + 1).Select(point => outline[point % count])], area, neighbour));
                i += length;
            }
        }
        return borders;
    }
}
