using Record = System.Collections.Generic.Dictionary<string, object?>;

namespace Orvane.Rules.Checks;

/// <summary>Checks that the outlines of neighbouring regions use the same points, so that the map has neither gaps nor overlaps.</summary>
sealed class Borders : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        double right = war.scenario.number("mapW") / 2,
            top = war.scenario.number("mapH") / 2;
        Dictionary<(Spot, Spot), List<string>> edges = [];
        foreach (Thing region in war.all("region"))
        foreach (var edge in Spot.edgesOf(region.record))
        {
            var way = edge.from.CompareTo(edge.to) < 0 ? edge : (edge.to, edge.from);
            if (!edges.TryGetValue(way, out var owners))
                edges[way] = owners = [];
            owners.Add(region.name);
        }

        // If one point is misplaced, several edges have no matching edge in a neighbouring region. These edges are connected, so they are
        // reported as one fault.
        var loose = edges.Where(edge => edge.Value.Count != 2 && !onFrame(edge.Key.Item1, edge.Key.Item2)).ToList();
        while (loose.Count > 0)
        {
            HashSet<Spot> spots = [loose[0].Key.Item1];
            List<KeyValuePair<(Spot, Spot), List<string>>> fault = [],
                more;
            do
            {
                more = loose.FindAll(edge => spots.Contains(edge.Key.Item1) || spots.Contains(edge.Key.Item2));
                foreach (var edge in more)
                    spots.UnionWith([edge.Key.Item1, edge.Key.Item2]);
                fault.AddRange(more);
                loose.RemoveAll(more.Contains);
            } while (more.Count > 0);
            yield return new(
                "regions.json",
                string.Join(" and ", fault.SelectMany(edge => edge.Value).Distinct().Order()),
                $"the borders do not match near {spots.First()}"
            );
        }

        bool onFrame(Spot a, Spot b) =>
            a.x == b.x && Math.Abs(Math.Abs(a.x) / 10.0 - right) < 1 || a.y == b.y && Math.Abs(Math.Abs(a.y) / 10.0 - top) < 1;
    }
}

/// <summary>Checks that every region has a position and can be entered.</summary>
sealed class WholeRegions : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from region in war.all("region")
        let fault = !region.record.ContainsKey("position") ? "has no position"
        : !region.record.ContainsKey("enabled") ? "does not say enabled, so nobody can enter it"
        : null
        where fault != null
        select new Complaint("regions.json", region.name, fault);
}

/// <summary>A point on the map, in tenths of a map unit. These are whole numbers, so that two points can be compared exactly.</summary>
readonly record struct Spot(int x, int y) : IComparable<Spot>
{
    public int CompareTo(Spot other) => (x, y).CompareTo((other.x, other.y));

    public override string ToString() => $"{x / 10}, {y / 10}";

    /// <summary>The edges of a region's outline. The file gives its points relative to the position of the region.</summary>
    public static IEnumerable<(Spot from, Spot to)> edgesOf(Record region)
    {
        Record middle = (Record)region["position"]!;
        List<Spot> points =
        [
            .. region
                .records("zone")
                .Select(p => new Spot(
                    (int)Math.Round((p.number("x") + middle.number("x")) * 10),
                    (int)Math.Round((p.number("y") + middle.number("y")) * 10)
                )),
        ];
        return points.Select((point, i) => (point, points[(i + 1) % points.Count]));
    }
}

/// <summary>Checks that every connection joins two neighbours, only once, and that its type suits their terrain.</summary>
sealed class Connections : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        HashSet<string> joined = [];
        var corners = war.all("region")
            .ToDictionary(region => region.id, region => Spot.edgesOf(region.record).Select(edge => edge.from).ToHashSet());
        foreach (Record connection in war.all("connection").Select(thing => thing.record))
        {
            if (war.find("region", connection.text("regionA")) is not { } a || war.find("region", connection.text("regionB")) is not { } b)
                continue;
            string name = $"{a.name} - {b.name}";
            string? fault =
                a == b ? "a way leads from the region to itself"
                : !joined.Add(string.Join(' ', new[] { a.id, b.id }.Order())) ? "the two are connected twice"
                : connection.word<NaturalType>("naturalType") != NaturalType.Strait && !corners[a.id].Overlaps(corners[b.id])
                    ? "the two do not touch"
                : misfit(connection, war.groundOf(a) == DomainType.Sea, war.groundOf(b) == DomainType.Sea);
            if (fault != null)
                yield return new("regions.json", name, fault);
        }
    }

    static string? misfit(Record connection, bool seaA, bool seaB)
    {
        var nature = connection.word<NaturalType>("naturalType");
        var way = connection.word<LocomotionType>("locomotionType");
        bool river = nature is NaturalType.LittleRiver or NaturalType.BigRiver or NaturalType.Strait;
        if (way == LocomotionType.Port && seaA == seaB)
            return "a port joins land and sea";
        if (way is not (LocomotionType.Port or LocomotionType.None) && (seaA || seaB))
            return $"{way} leads into the sea";
        if ($"{way}".EndsWith("Bridge", StringComparison.Ordinal) && !river)
            return $"{way} crosses no water";
        if (way is LocomotionType.Road or LocomotionType.RailRoad && river)
            return $"{way} crosses {nature} without a bridge";
        if (nature == NaturalType.Beach && seaA == seaB)
            return "a beach lies between land and sea";
        return null;
    }
}

/// <summary>Checks that every region can be reached, and that an army can get to every land region.</summary>
sealed class WaysEverywhere : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var seas = war.all("region").Where(region => war.groundOf(region) == DomainType.Sea).Select(region => region.id).ToHashSet();
        var ways = war.all("connection").Select(connection => connection.record).ToList();
        var reached = largestWhole(ways);
        var marched = largestWhole(ways.Where(way => armiesPass(way, seas)));
        foreach (Thing region in war.all("region"))
            if (!reached.Contains(region.id))
                yield return new("regions.json", region.name, "no way leads there");
            else if (!seas.Contains(region.id) && !marched.Contains(region.id))
                yield return new("regions.json", region.name, "no army can get there, by land or aboard a ship");
    }

    /// <summary>Whether land units can use the connection, on foot or by ship. To board or to land they need a beach or a port, and the
    /// connection of a port must not be marked as open sea or for aircraft only.</summary>
    static bool armiesPass(Record way, HashSet<string> seas)
    {
        var nature = way.word<NaturalType>("naturalType");
        return (seas.Contains(way.text("regionA")!), seas.Contains(way.text("regionB")!)) switch
        {
            (true, true) => nature == NaturalType.Sea,
            (false, false) => nature is not (NaturalType.Sea or NaturalType.Aerial),
            _ => nature == NaturalType.Beach
                || way.word<LocomotionType>("locomotionType") == LocomotionType.Port
                    && nature is not (NaturalType.Sea or NaturalType.Aerial),
        };
    }

    /// <summary>Returns the largest group of regions that are connected with each other.</summary>
    static HashSet<string?> largestWhole(IEnumerable<Record> connections)
    {
        var ways = connections
            .SelectMany(way => new[] { (a: way.text("regionA"), b: way.text("regionB")), (a: way.text("regionB"), b: way.text("regionA")) })
            .ToLookup(way => way.a, way => way.b);
        HashSet<string?> largest = [],
            known = [];
        foreach (string? start in ways.Select(way => way.Key).Where(region => !known.Contains(region)))
        {
            HashSet<string?> whole = [];
            Queue<string?> open = new([start]);
            while (open.TryDequeue(out string? region))
                if (whole.Add(region))
                    foreach (string? next in ways[region])
                        open.Enqueue(next);
            known.UnionWith(whole);
            if (whole.Count > largest.Count)
                largest = whole;
        }
        return largest;
    }
}

/// <summary>Checks that every area named in the files has regions, and that every region with areas belongs to a theatre, which the
/// computer player needs for its plans.</summary>
sealed class Areas : ScenarioQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var onMap = war.all("region").SelectMany(region => region.record.texts("areas")).ToHashSet();
        foreach (Entry entry in war.entries.Where(entry => entry.key is "areas" or "area" or "destArea" or "destinationArea"))
            if (!onMap.Contains(entry.text))
                yield return new(entry.file, entry.owner, $"no region belongs to the area {entry.text}");
        if (!war.all("theatre").Any())
            yield break;
        var planned = war.all("theatre").SelectMany(theatre => theatre.record.texts("areas")).ToHashSet();
        foreach (
            Thing region in war.all("region")
                .Where(region => region.record.texts("areas").Any() && !region.record.texts("areas").Any(planned.Contains))
        )
            yield return new("theatres.json", region.name, "belongs to no theatre");
    }
}
