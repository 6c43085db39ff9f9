using System.Globalization;

namespace Orvane.World.Map;

readonly record struct Seed(double x, double y, double reach);

/// <summary>A region of the plan. It covers the land that is nearer to one of its seeds than to those of other regions.</summary>
sealed class PlannedRegion
{
    public required string name;
    public required string terrain;
    public required bool sea;
    public required Seed[] seeds;
    public string owner = "";
    public string[] areas = [];
}

/// <summary>An obstacle or a way across between two regions. Neighbours without such a line get an ordinary border.</summary>
sealed record PlannedCrossing(string from, string to, string natural, string way, string direction = "None");

/// <summary>The map as it is written by hand: a line for each region, and a line for each border that is not an ordinary one.</summary>
sealed class MapPlan
{
    public required double left,
        top,
        right,
        bottom;
    public required List<PlannedRegion> regions;
    public required List<PlannedCrossing> crossings;

    /// <summary>Reads two tables with these columns:
    /// regions:    name | terrain | x y [reach], x y ... | owner | area, area
    /// crossings:  name - name | obstacle | way across | direction of the current      ("-" for none)</summary>
    public static MapPlan read(double left, double top, double right, double bottom, string regions, string crossings) =>
        new()
        {
            left = left,
            top = top,
            right = right,
            bottom = bottom,
            regions = [.. rows(regions).Select(region)],
            crossings = [.. rows(crossings).Select(crossing)],
        };

    public static IEnumerable<string[]> rows(string table) =>
        from line in table.Split('\n')
        let text = line.Trim()
        where text.Length > 0 && !text.StartsWith('#')
        select text.Split('|').Select(cell => cell.Trim()).ToArray();

    public static string[] list(string cell) => cell.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    static PlannedRegion region(string[] row) =>
        new()
        {
            name = row[0],
            terrain = row[1],
            sea = row[1].EndsWith("Sea"),
            seeds = [.. list(row[2]).Select(seed)],
            owner = row.Length > 3 ? row[3] : "",
            areas = row.Length > 4 ? list(row[4]) : [],
        };

    static Seed seed(string text)
    {
        double[] numbers =
        [
            .. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(n => double.Parse(n, CultureInfo.InvariantCulture)),
        ];
        return new(numbers[0], numbers[1], numbers.Length > 2 ? numbers[2] : 0);
    }

    static PlannedCrossing crossing(string[] row)
    {
        string[] ends = row[0].Split(" - ");
        return new(ends[0].Trim(), ends[1].Trim(), name(row, 1), name(row, 2), name(row, 3));
    }

    static string name(string[] row, int column) => row.Length > column && row[column] is not ("-" or "") ? row[column] : "None";
}
