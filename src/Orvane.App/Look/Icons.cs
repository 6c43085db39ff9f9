using System.Runtime.CompilerServices;

namespace Orvane.App;

/// <summary>Single-colour masks, drawn in white; they take the colour of the texts around them.</summary>
static class Icons
{
    public static readonly string folder = Path.Combine("Data", "Images");

    /// <summary>The scenario's own picture comes first.</summary>
    public static string path(string name) =>
        ofScenario(name) ?? Path.Combine(folder, "Icons", standIns.GetValueOrDefault(name, name) + ".png");

    /// <summary>Null where the program's own sign stands in.</summary>
    public static string? ofScenario(string name) =>
        GM.isSeated && GM.sc.current is { } scenario ? ofScenarios.GetValue(scenario, find).GetValueOrDefault(name) : null;

    /// <summary>Soldiers, ships and aircraft, as they stand on counters.</summary>
    public static string figure(string name) => Path.Combine(folder, "Figures", name + ".png");

    /// <summary>The typeface has no stars.</summary>
    public static string withStars(string text) => text.Replace("★", $"<icon={path("victory-points")}>");

    public static Image image(string name, float size, Color? color = null) =>
        new(path(name))
        {
            isIcon = true,
            width = size,
            height = size,
            color = color,
        };

    // The program shows these things with signs that it has already.
    static readonly Dictionary<string, string> standIns = new()
    {
        ["supply-blocked"] = "no-supply",
        ["support"] = "supply",
        ["looting"] = "remove",
    };

    // Asked for at every counter: files are looked for once.
    static readonly ConditionalWeakTable<QV_ScenarioModel, Dictionary<string, string>> ofScenarios = [];

    static Dictionary<string, string> find(QV_ScenarioModel scenario)
    {
        Dictionary<string, string> found = [];
        foreach (var (name, picture) in named(scenario))
            if (!string.IsNullOrEmpty(picture) && AM.pictureFile(scenario.pathToScenarioGraphx(picture)) is { } file)
                found[name] = file;
        return found;
    }

    static (string name, string? picture)[] named(QV_ScenarioModel scenario) =>
        [
            ("trench", scenario.iconTrench),
            ("siege", scenario.iconStructureSiege),
            ("blockade", scenario.iconStructureBlockade),
            ("bombing", scenario.iconBombed),
            ("port", scenario.iconStructurePort),
            ("airport", scenario.iconStructureAirport),
            ("fortress", scenario.iconStructureFortified),
            ("trading-post", scenario.iconStructureTradingPost),
            ("no-supply", scenario.iconUnsuppliedUnit),
            ("tension", scenario.tensionIndexIcon),
            ("steps", scenario.iconLifePointUnit),
            ("supply-blocked", scenario.iconSupplySourceBlocked),
            ("looting", scenario.iconLooting),
            ("support", scenario.iconSupportCombatUnit),
            ("transport", scenario.iconTransportUnit),
            ("dead", scenario.iconDeadUnit),
            ("damaged", scenario.iconUnitWeakened),
        ];
}
