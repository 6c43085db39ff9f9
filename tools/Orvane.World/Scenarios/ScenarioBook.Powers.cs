using Orvane.World.Data;

namespace Orvane.World.Scenarios;

partial class ScenarioBook
{
    readonly List<Record> sides = [];
    readonly List<string> playing = [];
    readonly Dictionary<string, string> sideOfNation = [];
    readonly Dictionary<string, Record> nations = [];

    /// <summary>Adds a side with its colours. Add its nations with `addNation`. Sides take their turns in
    /// the order in which they are added.</summary>
    public Record addSide(string name, bool neutral, string colour, string darkColour, string textColour, Record rules)
    {
        Record side = new()
        {
            ["id"] = names.declare("side", name),
            ["name"] = name,
            ["description"] = $"Side_{name}_Desc",
            ["nounPhrase"] = $"Side_{name}_Phrase",
            ["neutral"] = neutral,
            ["sideColor"] = colour,
            ["sideTextColor"] = textColour,
        };
        side.take(rules);
        side["nations"] = new List<Record>();
        sides.Add(side);
        if (!neutral) playing.Add(name);
        colours[name] = (colour, darkColour, textColour);
        return side;
    }

    readonly Dictionary<string, (string colour, string dark, string text)> colours = [];

    /// <summary>Writes only the sides, and a player for each side that takes part.</summary>
    public void writePowers(string home)
    {
        DataFile.write(Path.Combine(home, "nations.json"), new() { ["nationSides"] = sides });
        DataFile.write(Path.Combine(home, "players.json"), new()
        {
            ["current"] = names.id("player", playing[0]),
            ["players"] = playing.Select(name => new Record { ["id"] = names.id("player", name), ["nationSideId"] = side(name), ["playerType"] = 0 }).ToList(),
        });
        names.checkAll();
    }

    /// <summary>Adds a nation to a side. The first one becomes the side's main nation.</summary>
    public Record addNation(string side, string name, string capital, string mainPort, string mainAirport, Record rules)
    {
        Record owner = sides.Single(s => (string)s["name"]! == side);
        var (colour, dark, text) = colours[side];
        string tag = slug(name);
        Record nation = new()
        {
            ["id"] = names.declare("nation", name),
            ["name"] = name,
            ["tag"] = tag[..3].ToUpperInvariant(),
            ["nameM"] = name,
            ["nameF"] = name,
            ["nameAdjM"] = $"Nation_{name}_AdjM",
            ["nameAdjF"] = $"Nation_{name}_AdjF",
            ["description"] = $"Nation_{name}_Desc",
            ["treasuryAlias"] = "Resource_Gold",
            ["treasuryIcon"] = "gold.png",
            ["nationColor"] = colour,
            ["nationDarkColor"] = dark,
            ["nationTextColor"] = text,
        };
        if (capital != "") nation["capitalRegion"] = region(capital);
        if (mainPort != "") nation["mainPort"] = structure(mainPort);
        if (mainAirport != "") nation["mainAirport"] = structure(mainAirport);
        nation.take(rules);
        var list = (List<Record>)owner["nations"]!;
        // The main nation has no picture of a flag, because the game draws the flag of the side for it.
        if (list.Count > 0) nation["flagTexture"] = $"{tag}-flag.png";
        list.Add(nation);
        if (list.Count == 1) owner["mainNation"] = nation["id"];
        sideOfNation[name] = side;
        nations[name] = nation;
        return nation;
    }
}
