using System.Globalization;

namespace Orvane.App;

/// <summary>Commands about the computer player, mostly about its path finding.</summary>
sealed class DebugCommandAI(GameScene game)
{
    ScenarioController sc => game.sc;

    QV_UnitStack stack(IEnumerable<string> words) =>
        new QV_UnitStack().addUnit(words.Select(word => Guid.TryParse(word, out var id) ? sc.units[id] : null).OfType<QV_Unit>());

    public CommandResult objectiveGradeRegionValues(string[] words)
    {
        if (words.Length < 2 || words.asksForUsage())
            return CommandResult.usage(words, " <Air|Land|Water|Space>  (<regionName>)");
        var domain = EnumTypes.str2EnumType(words[1], DomainType.None);
        if (domain == DomainType.None || !Enum.IsDefined(domain))
            return CommandResult.error("Domain is not valid");
        return words.Length == 3 && !Array.Exists(sc.regions.regions, region => region.isNamed(words[2]))
            ? CommandResult.error("Region name is not valid")
            : CommandResult.ok("Objective Grade Values Ordered : ");
    }

    public CommandResult scenarioAILogs(string[] words) =>
        words.asksForUsage() ? CommandResult.usage(words, "") : CommandResult.error("No command");

    public CommandResult showPathFindingCost(string[] words)
    {
        const string arguments = "<0|1> <unitID1, unitID2, ...>";
        if (words.Length < 3 || words.asksForUsage())
            return CommandResult.usage(words, arguments);
        return DebugCommandDefs.isNumber(words[1], out int value)
            ? CommandResult.ok($"Show Path Finding Cost {value != 0}")
            : CommandResult.error(CommandResult.usage(words, arguments).message);
    }

    public CommandResult showPathConfig(string[] words)
    {
        game.openPathConfig();
        return CommandResult.ok("Show AI path finding config window OK ");
    }

    public CommandResult listReachableStructure(string[] words)
    {
        if (words.Length < 3 || words.asksForUsage())
            return CommandResult.usage(words, " <A|E> <unitID1, unitID2, ...> - A/E : Allied/Enemy");
        var units = stack(words.Skip(2));
        if (units.isEmpty)
            return CommandResult.error("No unit selected");
        var paths = new MovementManager(sc)
            .reachableTarget(units, RegionAnchorType.Structure)
            .Where(path => path.valid())
            .Reverse()
            .ToList();
        return paths.Count == 0
            ? CommandResult.ok("NO reachable structure")
            : CommandResult.ok(
                "Reachable structure : ",
                string.Concat(
                    paths.Select(path => string.Create(CultureInfo.InvariantCulture, $" - {path.objective?.name}, cost {path.cost:0.##}\n"))
                )
            );
    }
}
