namespace Orvane.App;

/// <summary>The texts that appear when the pointer rests on something on the map. Things that belong to other sides are described only as
/// far as all players may know them.</summary>
static class MapTips
{
    const int mostLines = 8;

    public static Node of(RegionAnchorUnitView view, Map map)
    {
        var units = view.units;
        bool isOwn = view.owner != null && view.owner == map.watcher;
        string side = L.str(view.owner?.name);
        if (!isOwn)
            return lines(side, [.. seen(view, map.sc)]);

        var text = new List<string>();
        var leader = units.leader(includeTransported: false);
        text.AddRange(
            units
                .toUnit()
                .Where(unit => unit.isLeader)
                .OrderBy(unit => unit == leader ? 0 : 1)
                .Select(unit =>
                    $"<i>{L.str(unit.shortName)}</i> {Icons.withStars(LocalTypes.leaderRankToString(unit.leaderRank))}"
                    + (unit.isWeakened ? $" ({Sums.inText(L.str("Info_Wounded"))})" : "")
                )
        );
        string[] others =
        [
            .. units
                .toUnit()
                .Where(unit => unit.isCombat)
                .Concat(units.toUnit().Where(unit => unit.isSupport))
                .Select(unit => L.str(unit.shortName)),
        ];
        // If there are many units, their names are written one after another and not each on its own line, because the text would otherwise
        // cover the map.
        text.AddRange(others.Length > mostLines ? [string.Join(", ", others)] : others);
        if (units.transportedUnits() is { isEmpty: false } load)
            text.Add(L.str("Stack_OnBoard", string.Join(", ", load.toUnit().Select(unit => L.str(unit.shortName)))));
        text.AddRange(signsOf(units, isOwn, map.sc));
        text.Add(Sums.pair(L.str("RegionAnchorUnitView_MovementPoints"), LocalTypes.moveRangeToString(units.moveRange(true))));
        return lines($"{side} ({StackFace.strengthOf(units)})", [.. text]);
    }

    /// <summary>Returns lines that describe a stack of another side, for players who think about attacking it. They contain only what that
    /// side does not keep secret.</summary>
    static IEnumerable<string> seen(RegionAnchorUnitView view, ScenarioController sc)
    {
        var units = view.units;
        foreach (string sign in signsOf(units, isOwn: false, sc))
            yield return sign;
        if (units.isHidden())
            yield break;
        bool isKindSecret = StackFace.hidesKind(units, view.owner, sc);
        yield return L.str("Stack_CombatUnits", StackFace.strengthSeen(units, isKindSecret));
        if (isKindSecret)
            yield return L.str("Stack_KindSecret");
        if (StackFace.showsLeader(units, view.owner, sc))
            yield return L.str("Stack_Led");
        if ((int)units.entrenchedLevel() is > 0 and var trench)
            yield return Sums.pair(L.str("Unit_Entrenched_Malus_Title"), trench.ToString());
    }

    /// <summary>Returns lines that explain the red icons on the counter. Every player sees these icons. How long the units can last without
    /// supply is told only to their owner.</summary>
    static IEnumerable<string> signsOf(QV_UnitStack units, bool isOwn, ScenarioController sc)
    {
        if (units.isInPanic())
            yield return L.str("Unit_State_Panic");
        if (units.isSupplied())
            yield break;
        int survived = sc.current!.turnsSurvivedWithoutSupply;
        yield return isOwn
            ? L.str("InfoWindow_UnsuppliedSurvival", units.Min(unit => unit.lifeExpectancy(sc.currentTurn, survived)))
            : L.str("Stack_CutOff");
    }

    /// <summary>Returns the text for a town. It explains each icon above its name, and lists the units inside for the owner.</summary>
    public static Node of(QV_Structure town, RegionAnchorStructureView view, Map map)
    {
        var tip = lines(view.title);
        foreach (var (icon, level) in view.discs)
            tip.add(
                new Row
                {
                    gap = 8,
                    children =
                    {
                        Icons.image(icon, 16).with(anchor: Anchor.topLeft),
                        new Label(wordsFor(icon, level, town))
                        {
                            font = Cuts.note,
                            wrap = true,
                            maxWidth = 300,
                        },
                    },
                }
            );
        if (town.productionIncome != 0)
            tip.add(
                new Row
                {
                    gap = 8,
                    children =
                    {
                        Icons.image("gold", 16),
                        new Label(L.str("Town_Income", town.productionIncome)) { font = Cuts.note },
                    },
                }
            );
        var side = map.watcher;
        string worth = worthOf(
            side?.contains(town.nation) == true
                ? ("Worth_Lost", town.lossResources(side, true).vpChange)
                : ("Worth_Taken", town.conquestResources(side, true).vpChange),
            ("Worth_Held", town.endGameResources(side, true).vpChange)
        );
        if (worth != "")
            tip.add(new Label(worth) { font = Cuts.note });
        return tip;
    }

    /// <summary>Says how many victory points the side loses with the region and its town.</summary>
    /// <param name="withFortress">Whether a fortress counts too. It does not fall with its region, but only in a siege.</param>
    public static string lossOf(QV_Region region, QV_NationSide side, bool withFortress)
    {
        int ofTown =
            region.structure is { } town && (withFortress || !town.isFortification) && side.contains(town.nation)
                ? town.lossResources(side, true).vpChange
                : 0;
        return worthOf(("Worth_Lost", region.lossResources(side, true).vpChange + ofTown));
    }

    /// <summary>Returns a text with the victory points for taking, losing or holding something. Empty if there are none.</summary>
    static string worthOf(params ReadOnlySpan<(string key, int points)> worth)
    {
        List<string> words = [];
        foreach (var (key, points) in worth)
            if (points != 0)
                words.Add(Icons.withStars(L.str(key, $"★ {Sums.change(points)}")));
        return string.Join('\n', words);
    }

    static string wordsFor(string icon, int level, QV_Structure town) =>
        icon switch
        {
            "port" => L.str("Structure_Port_Desc"),
            "airport" => L.str("Structure_Airport_Desc"),
            "fortress" => Sums.pair($"{L.str("Structure_Prop_Is_Fortified")} {level}", L.str("Structure_Fortification_Desc")),
            "trading-post" => L.str("Structure_TradingPost_Desc"),
            "siege" => L.str("Town_Besieged"),
            "blockade" => L.str("Town_Blockaded"),
            "production" => L.str("Town_InProduction", level),
            _ => string.Join(", ", town.toStack.toUnit().Select(unit => L.str(unit.shortName))),
        };

    public static Node of(RegionView view, Map map)
    {
        List<string> text = view.region.terrain is { description.Length: > 0 } terrain ? [L.str(terrain.description)] : [];
        if (view is { isInBattle: true, isUnderFOW: false })
            text.Insert(0, L.str("Movement_Stack_Allied_In_Battle"));
        var (side, region) = (map.watcher, view.region);
        string worth = worthOf(
            side != null && view.owner == side
                ? ("Worth_Lost", region.lossResources(side, true).vpChange)
                : ("Worth_Taken", region.conquestResources(side, true).vpChange),
            ("Worth_Held", region.endGameResources(side, true).vpChange)
        );
        if (worth != "")
            text.Add(worth);
        return lines(view.title, [.. text]);
    }

    static Column lines(string title, params string[] text) =>
        new()
        {
            gap = 3,
            children =
            {
                new Label(title) { font = Cuts.row },
                text.Select(line => new Label(line)
                {
                    font = Cuts.note,
                    wrap = true,
                    maxWidth = 300,
                }),
            },
        };
}
