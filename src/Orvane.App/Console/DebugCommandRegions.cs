namespace Orvane.App;

/// <summary>Commands that show regions, and change their income, points, supply and owner.</summary>
sealed class DebugCommandRegions(GameScene game)
{
    const string rawName = " - For \"South Africa\" type \"South_Africa\"";
    static readonly CommandResult noRegions = CommandResult.error("No regions available"),
        notValid = CommandResult.warning("Region name is not valid");

    ScenarioController sc => game.sc;

    QV_Region? named(string word) => Array.Find(sc.regions.regions, region => region.isNamed(word));

    static CommandResult unknown(string word) => CommandResult.warning($"Region name {word} is not valid");

    CommandResult list(string message, Func<QV_Region, string> line) =>
        sc.regions.regions.Length == 0 ? noRegions : CommandResult.ok(message, string.Concat(sc.regions.regions.Select(line)));

    public CommandResult listRegions(string[] words) =>
        sc.regions.regions.Length == 0
            ? noRegions
            : CommandResult.ok(
                "List regions : ",
                string.Concat(
                    sc.regions.regions.OrderBy(region => region.name, StringComparer.OrdinalIgnoreCase)
                        .Select(region => $"\n{region.name} - ID : {region.id} - RawName : {DebugCommandDefs.written(region.name)}")
                )
            );

    public CommandResult regionAnchors(string[] words)
    {
        if (words.Length < 2 || words.asksForUsage())
            return CommandResult.usage(words, " <RegionName>");
        return named(words[1]) is { } region
            ? CommandResult.ok(
                "List anchors for region : " + L.str(region.name),
                string.Concat(region.anchors.anchors.Select(anchor => anchor.toString() + "\n"))
            )
            : CommandResult.error("No valid region found");
    }

    public CommandResult listRegionsUnits(string[] words) =>
        CommandResult.ok("List regions units : ", string.Concat(sc.nationSides.Select(unitsOf)));

    string unitsOf(QV_NationSide side) =>
        $"\n\n***** SIDE = {side.name}\n"
        + string.Concat(
            from region in sc.regions.regions
            let stacks = region.unitsAlliedStackList(side, true)
            where stacks.stackCount > 0
            select $"\n\t{region.name} : {stacks.stackCount}\n" + string.Concat(stacks.Select(line))
        );

    static string line(QV_UnitStack stack) =>
        stack.unitInFront is { insideStructure: true } ? $"\t\t - [ {stack} ]\n" : $"\t\t - {stack}\n";

    public CommandResult listRegionBonus(string[] words) =>
        list("List Regions bonus : ", region => $"Region {region.name} ({region.id})\n\n{region.modificators}");

    public CommandResult listRegionState(string[] words) =>
        list("List Regions states : ", region =>
            $"Region {region.name} : {game.map.regionViewFor(region)?.selectState ?? region.selection}\n"
        );

    public CommandResult listTheaters(string[] words) =>
        sc.regions.regions.Length == 0 ? noRegions : CommandResult.ok("List theaters : \n");

    public CommandResult listTheatersRegions(string[] words) =>
        words.Length == 1 || words.Length == 2 && words.asksForUsage()
            ? CommandResult.usage(words, " <theaterName>")
            : CommandResult.ok($"Regions for theaters {words[1]}: \n");

    /// <summary>Runs a command whose first argument is the name of a region. If there is no such region, returns an error, and if the name
    /// is missing, explains how to use the command.</summary>
    CommandResult of(string[] words, string arguments, Func<QV_Region, CommandResult> answer) =>
        words.Length < 2 || words.asksForUsage() ? CommandResult.usage(words, $" <regionNameRaw>{arguments}{rawName}")
        : named(words[1]) is { } region ? answer(region)
        : notValid;

    public CommandResult region(string[] words) =>
        of(words, "", region =>
            CommandResult.ok(
                $"Region {region.name} has Victory Points : {region.victoryPoints} - Income : {region.income} - Side : {region.nationSide?.name ?? "None"}"
            )
        );

    public CommandResult regionVP(string[] words) => of(words, " (<VP>)", region =>
        {
            int value = region.victoryPoints;
            if (words.Length > 2 && !DebugCommandDefs.isNumber(words[2], out value))
                return CommandResult.wrongFormat;
            if (words.Length > 2)
                region.setResources(region.baseIncome, value);
            return CommandResult.ok($"Region's victory points is {value}");
        });

    public CommandResult regionIncome(string[] words) => of(words, " (<income>)", region =>
        {
            int value = region.income;
            if (words.Length > 2 && !DebugCommandDefs.isNumber(words[2], out value))
                return CommandResult.wrongFormat;
            if (words.Length > 2)
                region.setResources(value, 0);
            return CommandResult.ok($"Region's income is {value}");
        });

    public CommandResult regionTheater(string[] words) => of(words, " (<theater>)", _ => CommandResult.ok("Region's theater is "));

    public CommandResult regionNation(string[] words) =>
        of(words, " (<nationName>)", region =>
            CommandResult.ok($"Nation for region {region.name} is {words.ElementAtOrDefault(2) ?? region.nation?.name}")
        );

    public CommandResult allowSupply(string[] words)
    {
        if (words.Length < 3 || words.asksForUsage())
            return CommandResult.usage(words, " <0/1> <RegionName>");
        if (named(words[2]) is not { } region)
            return unknown(words[2]);
        if (!DebugCommandDefs.isNumber(words[1], out int value))
            return CommandResult.warning("Only 0 (not allowed) and 1 (allowed) are accepted as values.");
        region.allowSupply = value == 1;
        return CommandResult.ok(
            $"Regions {region.name} {(region.allowSupply ? "allow" : "doesn't allow")} supply",
            $"Supply is {(value == 1 ? "allowed" : "forbidden")} in all regions with the terrain {region.terrain?.name} that are no supply source"
        );
    }

    public CommandResult infosRegion(string[] words)
    {
        if (words.Length < 2 || words.asksForUsage())
            return CommandResult.usage(words, " <RegionName>");
        return named(words[1]) is { } region ? CommandResult.ok("Infos Region : ", region.log()) : unknown(words[1]);
    }

    public CommandResult changeNationality(string[] words)
    {
        if (words.Length < 3 || words.asksForUsage())
            return CommandResult.usage(words, " <NationSideIndex> <RegionName> - NationSideIndex = 0, 1, 2, ...");
        if (!DebugCommandDefs.isNumber(words[1], out int index))
            return CommandResult.warning("NationSideIndex has to be an integer.");
        if (sc.nationSides[index] is not { } side)
            return CommandResult.warning("No NationSide with given index exists");
        foreach (var region in words.Skip(2).Select(named).OfType<QV_Region>())
            give(sc, region, side);
        return CommandResult.ok(
            $"Regions's nationality changed to {side.name}",
            string.Concat(words.Skip(2).Where(word => named(word) == null).Select(word => unknown(word).message + "\n"))
        );
    }

    /// <summary>Gives a region with its town to a side, and destroys the units in that town. Unlike a conquest, this changes no victory
    /// points, gold or tension.</summary>
    public static void give(ScenarioController sc, QV_Region region, QV_NationSide side)
    {
        region.changeNationality(sc, side, sc.current!.currentDate.date.Year, includeStructure: true);
        sc.removeDeadUnits();
        sc.lookAgainAt(region);
    }

    public CommandResult connections(string[] words)
    {
        if (words.Length < 2 || words.asksForUsage())
            return CommandResult.usage(words, " <RegionName>");
        if (named(words[1]) is not { } region)
            return unknown(words[1]);
        return sc.regionsConnections.connectionsFor(region) is { Count: > 0 } ways
            ? CommandResult.ok($"Regions connected to region {region.name} : ", string.Concat(ways.Select(way => line(way, region))))
            : CommandResult.warning("No connections found");
    }

    static string line(RegionConnection way, QV_Region from) =>
        way.connectedRegion(from) is { } other
            ? $"\n - Region {other.name} - Natural Type {way.naturalType} - Transport Type {way.locomotionType} - Region Terrain {other.terrain?.description ?? "No Terrain"}"
            : "\n - No connected region";

    public CommandResult showConnections(string[] words)
    {
        if (words.Length < 2 || words.Length == 2 && words.asksForUsage())
            return CommandResult.usage(words, " <0/1>");
        bool state = DebugCommandDefs.isNumber(words[1], out int value) && value == 1;
        game.map.showConnectionsView(state);
        return CommandResult.ok($"{(state ? "Show" : "Hide")} connections views");
    }

    public CommandResult theaterNations(string[] words) =>
        words.Length < 2 || words.Length == 2 && words.asksForUsage()
            ? CommandResult.usage(words, " <theater> (<nation>)" + rawName)
            : CommandResult.ok($"Theater {words[1]}'s nations in presence are : ");
}
