using System.Globalization;
using Orvane.World.Map;

namespace Orvane.World.Scenarios;

partial class ScenarioBook
{
    // One map unit is 2.5 units of the plan. A region then fills the view at the closest zooms.
    const double scale = 0.4;

    MapPlan plan = null!;
    Outlines outlines = null!;
    readonly List<Record> terrains = [], theatres = [], structures = [];
    readonly Dictionary<string, List<Record>> slots = [];
    readonly Dictionary<string, Record> regionExtras = [];

    public int mapWidth => (int)((plan.right - plan.left) * scale);
    public int mapHeight => (int)((plan.bottom - plan.top) * scale);

    public void useMap(MapPlan plan)
    {
        this.plan = plan;
        outlines = new(plan, scale);
        foreach (PlannedRegion region in plan.regions)
        {
            names.declare("region", region.name);
            slots[region.name] = [];
            regionExtras[region.name] = [];
        }
    }

    /// <summary>Adds kinds of terrain, one a line: name | domain | cost of entry | attack, defence, morale | traits</summary>
    public void addTerrains(string table)
    {
        foreach (string[] row in MapPlan.rows(table))
        {
            int[] fight = [.. MapPlan.list(row[3]).Select(int.Parse)];
            string picture = slug(row[0]);
            Record terrain = new()
            {
                ["id"] = names.declare("terrain", row[0]),
                ["name"] = row[0],
                ["domain"] = row[1],
                ["moveCost"] = int.Parse(row[2]),
                ["attackModifier"] = fight[0],
                ["defenseModifier"] = fight[1],
                ["moraleModifier"] = fight[2],
                ["battleBackgroundImage"] = $"{picture}.png",
                ["infoImage"] = $"{picture}-info.png",
                ["description"] = $"Terrain_{row[0]}_Desc",
            };
            traits(terrain, row.Length > 4 ? row[4] : "");
            terrains.Add(terrain);
        }
    }

    /// <summary>Reads traits like "canBreakthrough, maxCU 6, allowSupply no". A single word means yes,
    /// and a second word is the value.</summary>
    static void traits(Record record, string list)
    {
        foreach (string trait in MapPlan.list(list))
        {
            string[] parts = trait.Split(' ');
            record[parts[0]] = parts.Length == 1 ? true : parts[1] == "no" ? false : double.TryParse(parts[1], CultureInfo.InvariantCulture, out double number) ? number : parts[1];
        }
    }

    /// <summary>Adds groups of areas, one a line: name | area, area</summary>
    public void addTheatres(string table)
    {
        foreach (string[] row in MapPlan.rows(table))
            theatres.Add(new() { ["id"] = names.declare("theatre", row[0]), ["name"] = row[0], ["areas"] = MapPlan.list(row[1]) });
    }

    /// <summary>Sets what regions bring, some regions a line: region, region | gold each turn, and a number of points that is only shown
    /// (leave it 0) | points for the side that takes it | importance for the computer player</summary>
    public void addYields(string table)
    {
        foreach (string[] row in MapPlan.rows(table))
            foreach (string name in MapPlan.list(row[0]))
            {
                _ = region(name);
                Record extra = regionExtras[name];
                int[] yield = numbers(row[1]);
                if (yield[0] != 0) extra["commonResourcesProductionIncome"] = yield[0];
                if (yield[1] != 0) extra["commonResourcesProductionVP"] = yield[1];
                if (row.Length > 2 && row[2] != "-") stakes(extra, "Region", numbers(row[2]));
                if (row.Length > 3) extra["strategicImportance"] = int.Parse(row[3]);
            }
    }

    static int[] numbers(string cell) => [.. cell.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];

    /// <summary>Writes what changes when a place is taken: points for all sides, and for some places tension, but only if the first side
    /// takes it, because all others fear that one.</summary>
    void stakes(Record record, string type, int[] stake)
    {
        int points = stake[0], tension = stake.Length > 1 ? stake[1] : 0;
        if (points != 0 || tension != 0) record["sideGains"] = playing.Where(s => points != 0 || s == playing[0]).Select(s => entry(s, points, s == playing[0] ? tension : 0)).ToList();
        if (points != 0) record["sideLosses"] = playing.Select(s => entry(s, -points, 0)).ToList();

        Record entry(string name, int points, int tension)
        {
            Record change = new() { ["type"] = type, ["sideId"] = side(name), ["pvChange"] = points };
            if (tension != 0) change["tiChange"] = tension;
            return change;
        }
    }

    /// <summary>Adds towns and other structures, one a line: name | region | x y of the plan, or - | kinds | gold each turn, and a
    /// number of points that is only shown (leave it 0) | points for the side that takes it | the highest die of a besieger on which it
    /// falls | size. Kinds: Port, Airport, TradingPost, Fortification; also Supply and Production, which belong to the region around
    /// it.</summary>
    public void addStructures(string table)
    {
        foreach (string[] row in MapPlan.rows(table))
        {
            string[] kinds = MapPlan.list(row[3]);
            int[] yield = numbers(row[4]), stake = numbers(row[5]);
            bool unbuilt = row[1].StartsWith("unbuilt ");
            Record structure = new()
            {
                ["id"] = names.declare("structure", row[0]),
                ["name"] = row[0],
                ["shortName"] = row[0],
                ["description"] = $"Structure_{kinds[0]}_Desc",
                ["nationId"] = nation(unbuilt ? row[1][8..] : nationOf(row[1])),
                ["citySize"] = row[7],
                ["maxDefensePoints"] = int.Parse(row[6]),
                ["commonProductionIncome"] = yield[0],
                ["commonProductionVP"] = yield[1],
                ["stamp"] = $"{slug(kinds[0])}.png",
            };
            foreach (string kind in kinds) if (kind is not ("Supply" or "Production")) structure["is" + kind] = true;
            stakes(structure, "Structure", stake);
            structures.Add(structure);
            structureAt[row[0]] = structure;
            if (unbuilt) continue;
            var (x, y) = row[2] == "-" ? (0, -13) : local(row[1], numbers(row[2]));
            addSlot(row[1], "Structure", x, y, new() { ["structureId"] = structure["id"] });
            if (kinds.Contains("Supply")) addSupply(row[1]);
            if (kinds.Contains("Production")) addSlot(row[1], "Production", x + 13, y, []);
        }
    }

    readonly Dictionary<string, Record> structureAt = [];

    /// <summary>Adds a source of supply for whichever side holds the region. Otherwise an army that reaches the enemy's
    /// capital would starve before its walls.</summary>
    void addSupply(string region) =>
        addSlot(region, "SupplySource", -14, -12, new() { ["suppliedSides"] = sides.ConvertAll(side => (string)side["id"]!) });

    /// <summary>Adds places where a town can be built later.</summary>
    public void addSites(string regions)
    {
        foreach (string region in MapPlan.list(regions)) addSlot(region, "Structure", 0, -13, new() { ["enabled"] = false });
    }

    string nationOf(string region) => planned(region).owner;

    PlannedRegion planned(string region) =>
        plan.regions.Find(r => r.name == region) ?? throw new InvalidDataException($"{folder}: no region is called {region}");

    (double x, double y) local(string region, int[] place)
    {
        Point centre = outlines.centres[plan.regions.IndexOf(planned(region))];
        return (Math.Round((place[0] - (plan.left + plan.right) / 2) * scale - centre.x / 10.0, 1),
            Math.Round(((plan.top + plan.bottom) / 2 - place[1]) * scale - centre.y / 10.0, 1));
    }

    void addSlot(string region, string type, double x, double y, Record rest)
    {
        Record slot = new() { ["id"] = names.id("slot", $"{region}/{slots[region].Count}"), ["type"] = type, ["position"] = new Record { ["x"] = x, ["y"] = y } };
        slot.take(rest);
        slots[region].Add(slot);
    }

    List<Record> regionRecords()
    {
        List<Record> records = [];
        for (int i = 0; i < plan.regions.Count; i++)
        {
            PlannedRegion region = plan.regions[i];
            Point centre = outlines.centres[i];
            Record record = new() { ["id"] = names.id("region", region.name), ["name"] = region.name };
            if (region.owner != "") (record["sideId"], record["nationId"]) = (side(sideOfNation[region.owner]), nation(region.owner));
            record["terrainId"] = names["terrain", region.terrain];
            record["areas"] = region.areas;
            record["enabled"] = true;
            record["position"] = place(centre);
            record.take(regionExtras[region.name]);
            record["anchors"] = anchors(region);
            record["zone"] = outlines.zones[i].Select(p => place(new(p.x - centre.x, p.y - centre.y))).ToList();
            records.Add(record);
        }
        return records;
    }

    static Record place(Point p) => new() { ["x"] = p.x / 10.0, ["y"] = p.y / 10.0 };

    List<Record> anchors(PlannedRegion region)
    {
        var standing = stacksIn(region.name);
        string[] types = ["UnitsStackA", "UnitsStackB", "UnitsAirStackA"];
        (double x, double y)[] places = [(-10, 3), (10, 3), (0, 20)];
        for (int i = 0; i < Math.Max(types.Length, standing.Count); i++)
            addSlot(region.name, i < types.Length ? types[i] : "UnitsStack", i < 3 ? places[i].x : 10 * (i - 2), i < 3 ? places[i].y : -14,
                i < standing.Count ? new() { ["units"] = new[] { standing[i] } } : new() { ["enabled"] = false });
        return slots[region.name];
    }

    /// <summary>Connects all neighbours. The plan names only the borders that are not ordinary.</summary>
    List<Record> connectionRecords()
    {
        var plannedCrossings = plan.crossings.ToDictionary(c => pair(c.from, c.to));
        List<Record> records = [];
        HashSet<string> done = [];
        var neighbours = outlines.borders.Where(b => b.left >= 0 && b.right >= 0)
            .GroupBy(b => (a: Math.Min(b.left, b.right), b: Math.Max(b.left, b.right)))
            .Where(g => g.Sum(border => border.length) > 5).Select(g => g.Key).Order();
        foreach (var (a, b) in neighbours)
        {
            PlannedRegion one = plan.regions[a], other = plan.regions[b];
            string key = pair(one.name, other.name);
            done.Add(key);
            if (!plannedCrossings.TryGetValue(key, out var crossing)) crossing = new(one.name, other.name, usual(one, other), "None");
            if (crossing.natural != "Closed") records.Add(connection(crossing));
        }
        // Regions that do not touch can be connected only by a strait.
        var apart = plannedCrossings.Where(c => !done.Contains(c.Key)).Select(c => c.Value).ToList();
        if (apart.Exists(c => c.natural != "Strait"))
            throw new InvalidDataException($"{folder}: these do not touch\n  " + string.Join("\n  ", apart.Where(c => c.natural != "Strait").Select(c => $"{c.from} - {c.to}")));
        records.AddRange(apart.Select(connection));
        return records;
    }

    static string usual(PlannedRegion one, PlannedRegion other) => one.sea && other.sea ? "Sea" : one.sea || other.sea ? "Aerial" : "None";

    static string pair(string a, string b) => string.CompareOrdinal(a, b) < 0 ? $"{a}/{b}" : $"{b}/{a}";

    Record connection(PlannedCrossing crossing)
    {
        Record record = new()
        {
            ["id"] = names.declare("connection", pair(crossing.from, crossing.to)),
            ["naturalType"] = crossing.natural,
            ["locomotionType"] = crossing.way,
            ["regionA"] = region(crossing.from),
            ["regionB"] = region(crossing.to),
        };
        if (crossing.direction != "None") record["direction"] = crossing.direction;
        return record;
    }
}
