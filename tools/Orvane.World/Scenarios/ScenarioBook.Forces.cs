using System.Text.RegularExpressions;
using Orvane.World.Map;

namespace Orvane.World.Scenarios;

partial class ScenarioBook
{
    sealed record Kind(string english, string french, string frenchShort, string type, string domain, Record[] attack, Record[] defence, int steps, int morale, double moves, int price, int load, string traits);

    readonly Dictionary<string, Kind> kinds = [];
    readonly Dictionary<string, int> numbersGiven = [];
    readonly List<Record> units = [];
    readonly List<(string place, string nation, List<string> units)> standing = [];
    readonly List<Record> reinforcements = [];

    /// <summary>Adds kinds of units, one a line: kind | English/French/French in short | category or role | domain | domain attack/defence,
    /// ... | steps | morale | moves | price | load | traits</summary>
    public void addKinds(string table)
    {
        foreach (string[] row in MapPlan.rows(table))
        {
            string[] name = row[1].Split('/');
            bool leads = row[2] == "Leader";
            List<Record> attack = [], defence = [];
            foreach (string entry in MapPlan.list(row[4]))
            {
                string[] parts = entry.Split(' ', '/');
                Record arm = new() { ["domain"] = parts[0], ["attack"] = int.Parse(parts[1]), ["canFight"] = true };
                if (leads) arm["isLeader"] = true;
                attack.Add(arm);
                if (parts[2] != parts[1]) defence.Add(new() { ["domain"] = parts[0], ["defense"] = int.Parse(parts[2]) });
            }
            int number(int column) => int.Parse(row[column]);
            kinds[row[0]] = new(name[0], name[1], name[^1], row[2], row[3], [.. attack], [.. defence], number(5), number(6), number(7), number(8), number(9), row.Length > 10 ? row[10] : "");
        }
    }

    /// <summary>Adds units, one place a line: place | nation | Name/French name = kind, 3 kind, ... A place is a region, "in" a structure,
    /// "pool" for units that can be bought, or "later" for units that only a card brings.</summary>
    public void addForces(string table)
    {
        foreach (string[] row in MapPlan.rows(table))
        {
            bool pool = row[0] == "pool";
            List<string> ids = raise(row[1], row[2], pool);
            if (pool || row[0] == "later") continue;
            if (row[0].StartsWith("in "))
            {
                Record host = structureAt.GetValueOrDefault(row[0][3..]) ?? throw new InvalidDataException($"{folder}: no structure is called {row[0][3..]}");
                if (host.TryGetValue("unitsId", out object? inside))
                    ((List<string>[])inside!)[0].AddRange(ids);
                else
                    host["unitsId"] = new[] { ids };
            }
            else
            {
                _ = region(row[0]);
                standing.Add((row[0], row[1], ids));
            }
        }
    }

    /// <summary>Adds reinforcements, one group a line: turn | nation | region, "in" a structure, "area" with its name, or "pool" | units as
    /// in `addForces` | "tension" with the lowest tension at which they come</summary>
    public void addReinforcements(string table)
    {
        foreach (string[] row in MapPlan.rows(table))
        {
            string owner = side(sideOfNation[row[1]]);
            Record arrival = new() { ["sideId"] = owner, ["turnNumber"] = int.Parse(row[0]), ["units"] = raise(row[1], row[3], false) };
            if (row[2].StartsWith("in "))
                (arrival["destinationType"], arrival["destinationStructure"]) = ("OnSpecifiedStructure", structure(row[2][3..]));
            else if (row[2].StartsWith("area "))
                (arrival["destinationType"], arrival["regionChoiceType"], arrival["destinationArea"], arrival["ifRegionControlled"]) =
                    ("OnUserChoosenRegion", "PlayerChoice", row[2][5..], true);
            else if (row[2] == "pool")
                (arrival["destinationType"], arrival["destinationNation"]) = ("InForcePool", nation(row[1]));
            else
                (arrival["destinationType"], arrival["destinationRegion"], arrival["ifRegionControlled"]) = ("OnSpecifiedRegion", region(row[2]), true);
            if (row.Length > 4 && row[4].StartsWith("tension "))
                (arrival["tensionIndexCondition"], arrival["minTensionIndex"], arrival["maxTensionIndex"]) = (true, int.Parse(row[4][8..]), 999);
            reinforcements.Add(arrival);
        }
    }

    /// <summary>Makes one stack for each nation, even if several tables add units to it, because a
    /// second counter would cover the town.</summary>
    List<List<string>> stacksIn(string region) =>
        [.. standing.Where(s => s.place == region).GroupBy(s => s.nation).Select(rows => rows.SelectMany(s => s.units).ToList())];

    List<string> raise(string nation, string list, bool forSale)
    {
        List<string> ids = [];
        foreach (string item in MapPlan.list(list))
        {
            if (item.Split('=') is [var named, var kind])
            {
                string[] name = named.Trim().Split('/');
                ids.Add(raiseOne(nation, kind.Trim(), name[0], name[^1], forSale));
                continue;
            }
            string[] parts = item.Split(' ', 2);
            var (count, type) = int.TryParse(parts[0], out int many) ? (many, parts[1]) : (1, item);
            for (; count > 0; count--)
            {
                int number = numbersGiven[nation + type] = numbersGiven.GetValueOrDefault(nation + type) + 1;
                Kind of = kindOf(type);
                string brief = $"{ordinal(number)} {of.english}", whose = "";
                // Usually the name of the nation is left out, because the unit's card shows the side. But the other nations of a side count
                // their regiments from 1 again, and a unit with a name of its own may be called the same.
                if (nation != sideOfNation[nation] || units.Exists(u => (string)u["name"]! == brief && (string)u["nationId"]! == this.nation(nation)))
                    whose = $" ({nation})";
                brief += whose;
                texts.add(brief, brief, frenchOrdinal(number, of.frenchShort) + whose);
                ids.Add(raiseOne(nation, type, $"{ordinal(number)} {nation} {of.english}", $"{frenchOrdinal(number, of.french)} {(nation[0] is 'E' or 'I' or 'O' or 'U' ? "d'" : "de ")}{nation}", forSale, brief));
            }
        }
        return ids;
    }

    static string ordinal(int number) => number + ((number % 100 / 10, number % 10) switch { (1, _) => "th", (_, 1) => "st", (_, 2) => "nd", (_, 3) => "rd", _ => "th" });

    static readonly string[] feminine = [
        "artillerie", "batterie", "colonne", "compagnie", "division", "escadre", "escadrille", "flottille", "forteresse", "garde", "infanterie", "milice",
    ];

    static string frenchOrdinal(int number, string what) =>
        $"{number}{(number > 1 ? "e" : feminine.Contains(what.Split(' ')[0]) ? "re" : "er")} {what}";

    Kind kindOf(string kind) => kinds.GetValueOrDefault(kind) ?? throw new InvalidDataException($"{folder}: no kind of unit is called {kind}");

    readonly List<(string id, string nation, string kind)> roster = [];

    /// <summary>The units of a side or a nation, all of them or only some kinds. An empty name stands for all nations.</summary>
    public List<string> unitsOf(string power, string kinds = "")
    {
        string[] wanted = MapPlan.list(kinds);
        foreach (string kind in wanted) kindOf(kind);
        return [.. roster.Where(u => (power == "" || u.nation == power || sideOfNation[u.nation] == power) && (wanted.Length == 0 || wanted.Contains(u.kind))).Select(u => u.id)];
    }

    /// <summary>Adds pairs, one a line: unit | the unit that takes its place when a card says so</summary>
    public void addConversions(string table)
    {
        foreach (string[] row in MapPlan.rows(table))
            units.Single(u => (string)u["name"]! == row[0])["convertInto"] = unit(row[1]);
    }

    string raiseOne(string nation, string kind, string name, string french, bool forSale, string? brief = null)
    {
        Kind of = kindOf(kind);
        string id = names.declare("unit", name), look = slug(sideOfNation[nation]);
        bool leads = of.type == "Leader", supports = of.type == "Support", fights = !leads && !supports;
        texts.add(name, name, french);
        Record unit = new()
        {
            ["id"] = id,
            ["name"] = name,
            ["shortName"] = brief ?? name,
            ["description"] = $"Unit_{kind}_Desc",
            ["nationId"] = this.nation(nation),
            ["stamp"] = leads ? $"{slug(name)}.png" : $"{look}-{kind}.png",
            ["category"] = leads ? "Leader" : supports ? "Support" : "Combat",
        };
        if (fights && of.type != "Combat") unit["role"] = of.type;
        unit["moraleFactor"] = of.morale;
        unit["movementFactor"] = of.moves;
        unit["steps"] = of.steps;
        unit["stepsCurrent"] = of.steps;
        unit["damagePerHit"] = 1;
        unit["transportCost"] = of.load;
        unit["attackDomains"] = of.attack;
        if (of.defence.Length > 0) unit["defenseDomains"] = of.defence;
        if (fights && of.steps > 1) weaken(unit, of);
        unit["unitMoveDomains"] = new[] { of.domain };
        if (of.domain == "Land") (unit["transportableInDomains"], unit["isSupplyDependant"]) = (new[] { "Sea" }, true);
        if (of.price > 0)
        {
            unit["productionCost"] = new Record { ["income"] = of.price, ["victoryPoints"] = 0 };
            unit["canBeBought"] = unit["produceEverywhere"] = true;
        }
        traits(unit, of.traits);
        if (unit.Remove("carries", out object? carried)) unit["transportableDomains"] = new[] { carried };
        if (!leads && !supports) (unit["fightSounds"], unit["moveSounds"]) = soundsOf(kind, of.domain);
        if (forSale) unit["availableAtStart"] = true;
        units.Add(unit);
        roster.Add((id, nation, kind));
        return id;
    }

    static readonly string[] rifles = ["rifles", "rifles-2", "rifles-3"];

    static (string[] fight, string[] move) soundsOf(string kind, string domain) => (kind, domain) switch
    {
        ("train", _) => (["cannon"], ["train"]),
        ("cavalry", _) => (rifles, ["hooves"]),
        ("guns" or "garrison" or "flak", _) => (["cannon"], ["wheels"]),
        ("airship", _) => (["bombs"], ["airship"]),
        ("bomber", _) => (["bombs"], ["propeller"]),
        (_, "Sea") => (["ship-guns"], ["ship"]),
        (_, "Air") => (["machine-gun"], ["propeller"]),
        _ => (rifles, ["march"]),
    };

    /// <summary>A unit that has lost half its strength points fights a little worse and has less morale, but moves as before.</summary>
    static void weaken(Record unit, Kind of)
    {
        unit["moralFactorAltered"] = Math.Max(1, of.morale - 1);
        unit["movementFactorAltered"] = of.moves;
        unit["attackDomainsAltered"] = of.attack.Select(a => new Record(a) { ["attack"] = Math.Max(0, (int)a["attack"]! - 1) }).ToList();
        if (of.defence.Length > 0)
            unit["defenseDomainsAltered"] = of.defence.Select(d => new Record(d) { ["defense"] = Math.Max(0, (int)d["defense"]! - 1) }).ToList();
        if (of.traits.Contains("canBreakthrough")) unit["canBreakthroughAltered"] = false;
    }

    public static string slug(string name) => Regex.Replace(name.ToLowerInvariant().Replace("'", ""), "[^a-z0-9]+", "-").Trim('-');
}
