using System.Runtime.CompilerServices;

namespace Orvane.App;

/// <summary>Finds the pictures of icons. Most icons are drawn in one colour, usually that of the text beside them.</summary>
static class Icons
{
    public static readonly string folder = Path.Combine("Data", "Images");

    /// <summary>Returns the path of an icon's file. A scenario can replace icons of the game by pictures of its own. An absolute path is
    /// returned unchanged.</summary>
    /// <param name="nation">The nation whose icons for money and victory points are used. Null: the nation of the player at the
    /// screen.</param>
    public static string path(string name, QV_Nation? nation = null) =>
        Path.IsPathRooted(name)
            ? name
            : ofScenario(name, nation) ?? Path.Combine(folder, "Icons", standIns.GetValueOrDefault(name, name) + ".png");

    /// <summary>Returns the picture with which the scenario or the nation replaces an icon of the game. Null if it has none.</summary>
    public static string? ofScenario(string name, QV_Nation? nation = null) =>
        GM.isSeated && GM.sc.current is { } scenario
            ? ofScenarios.GetValue(scenario, find).GetValueOrDefault(name)
                ?? ((nation ?? Money.nation) is { } its ? ofNations.GetValue(its, find).GetValueOrDefault(name) : null)
            : null;

    /// <summary>The icon that other players see on the counter of a hidden stack of this nation.</summary>
    public static string hidden(QV_Nation? nation) =>
        new[] { nation, GM.nationSides.sideFor(nation)?.mainNation }
            .OfType<QV_Nation>()
            .Select(one => ofNations.GetValue(one, find).GetValueOrDefault("hidden-units"))
            .FirstOrDefault(own => own != null)
        ?? path("hidden");

    /// <summary>The icon on the counters of a side that keeps secret which kind of troops it has. Other players see it instead of the real
    /// one.</summary>
    public static string anonymous(QV_NationSide? side) => side == null ? path("hidden") : ofSides.GetValue(side, findAnonymous);

    // Looks for the picture in the folder of the scenario first, and then in that of its nations.
    static string findAnonymous(QV_NationSide side) =>
        side is { iconAnonymousUnits: { Length: > 0 } picture } && GM.sc.current is { } scenario
            ? AM.pictureFile(scenario.pathToScenarioGraphx(picture))
                ?? AM.pictureFile(scenario.pathToNationsGraphx(picture))
                ?? path("hidden")
            : path("hidden");

    /// <summary>Returns the path of a picture that the scenario has for its units. If it does not exist, returns `otherwise`.</summary>
    public static string? ofUnit(string? picture, string? otherwise = null) =>
        (string.IsNullOrEmpty(picture) ? null : AM.pictureFile(GM.sc.current?.pathToUnitsGraphx(picture))) ?? otherwise;

    /// <summary>Returns the file of a picture for counters, such as a soldier, a ship or an aircraft.</summary>
    public static string figure(string name) => Path.Combine(folder, "Figures", name + ".png");

    /// <summary>Replaces each star in a text by the icon for victory points, because the font contains no star.</summary>
    public static string withStars(string text) => text.Replace("★", "<icon=victory-points>");

    public static Image image(string name, float size, Color? color = null) =>
        new(path(name))
        {
            isIcon = true,
            width = size,
            height = size,
            color = color,
        };

    // Names of icons that have no picture of their own. The value is the name of the icon whose picture is used instead.
    static readonly Dictionary<string, string> standIns = new()
    {
        ["supply-blocked"] = "no-supply",
        ["support"] = "supply",
        ["looting"] = "remove",
        ["strategic"] = "victory-points",
        ["card-draw"] = "card",
        ["card-move"] = "move",
        ["card-battle"] = "battle",
        ["card-siege"] = "siege",
        ["card-points"] = "victory-points",
        ["card-turn"] = "wait",
        ["card-land"] = "land",
        ["card-sea"] = "sea",
        ["card-air"] = "air",
        ["card-fight"] = "battle",
    };

    // The pictures that scenarios, nations and sides have for icons. They are searched only once, because every counter needs some of them.
    static readonly ConditionalWeakTable<QV_ScenarioModel, Dictionary<string, string>> ofScenarios = [];
    static readonly ConditionalWeakTable<QV_Nation, Dictionary<string, string>> ofNations = [];
    static readonly ConditionalWeakTable<QV_NationSide, string> ofSides = [];

    static Dictionary<string, string> find(QV_ScenarioModel scenario) => find(named(scenario), scenario.pathToScenarioGraphx);

    static Dictionary<string, string> find(QV_Nation nation) =>
        find(
            [("gold", nation.treasuryIcon), ("victory-points", nation.victoryPointsIcon), ("hidden-units", nation.hiddenUnitsTexture)],
            GM.sc.current!.pathToNationsGraphx
        );

    static Dictionary<string, string> find((string name, string? picture)[] named, Func<string, string> pathTo)
    {
        Dictionary<string, string> found = [];
        foreach (var (name, picture) in named)
            if (!string.IsNullOrEmpty(picture) && AM.pictureFile(pathTo(picture)) is { } file)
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
            ("supply", scenario.iconSupplySource),
            ("production", scenario.iconUnitProduction),
            ("strategic", scenario.iconStrategicStructure),
            ("transport-full", scenario.iconTransportFullUnit),
            ("transport-half", scenario.iconTransportHalfUnit),
            ("card-draw", scenario.iconCardsCards),
            ("card-move", scenario.iconCardsMovements),
            ("card-battle", scenario.iconCardsCombats),
            ("card-siege", scenario.iconCardsSieges),
            ("card-points", scenario.iconCardsVP),
            ("card-turn", scenario.iconCardsEndTurn),
            ("card-land", scenario.iconLandCombatUnit),
            ("card-sea", scenario.iconNavalCombatUnit),
            ("card-air", scenario.iconAirCombatUnit),
            ("card-fight", scenario.imageBattle),
        ];
}
