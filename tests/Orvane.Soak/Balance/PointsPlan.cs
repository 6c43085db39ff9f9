using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>The points that the sides have at the start and need to win, and the value of each group of
/// regions for the side that takes one.</summary>
/// <param name="firstTurn">The first turn at whose end enough points win the war.</param>
sealed record PointsPlan(int[] starts, int[] goals, int[] worth, int firstTurn)
{
    /// <summary>How many more points a side would have had than under the other plan.</summary>
    public int gain(PointsPlan other, int side, int[,] landWon)
    {
        int more = starts[side] - other.starts[side];
        for (int group = 0; group < worth.Length; group++)
            more += (worth[group] - other.worth[group]) * landWon[side, group];
        return more;
    }

    public override string ToString() =>
        $"starts {string.Join(" ", starts)}, goals {string.Join(" ", goals)}, land {string.Join(" ", worth)}, from turn {firstTurn} on";
}

/// <summary>The regions of the sides at the start of the war, in groups that computer players value alike.</summary>
sealed class LandGroups
{
    readonly List<(QV_Region region, int owner, int group)> land = [];

    public List<string> names { get; } = [];
    public List<int> worth { get; } = [];

    public LandGroups(ScenarioController sc)
    {
        var sides = sc.players.Select(player => player.nationSide).ToList();
        var groups =
            from region in sc.regions.regions
            where region.domain == DomainType.Land && sides.Contains(region.nationSide)
            let points = -region.lossResources(region.nationSide, true).vpChange
            where points > 0
            group region by (side: region.nationSide, region.strategicImportance, points);
        foreach (var group in groups)
        {
            land.AddRange(group.Select(region => (region, sides.IndexOf(group.Key.side), names.Count)));
            names.Add(string.Join(", ", group.Select(region => region.name)));
            worth.Add(group.Key.points);
        }
    }

    /// <summary>How many regions each side has won in each group. A lost region counts as -1.</summary>
    public int[,] wonSinceTheStart(ScenarioController sc)
    {
        var sides = sc.players.Select(player => player.nationSide).ToList();
        var won = new int[sides.Count, names.Count];
        foreach (var (region, owner, group) in land)
        {
            int now = sides.IndexOf(region.nationSide);
            if (now == owner)
                continue;
            won[owner, group]--;
            if (now >= 0)
                won[now, group]++;
        }
        return won;
    }
}
