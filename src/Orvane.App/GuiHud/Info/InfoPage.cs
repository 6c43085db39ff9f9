namespace Orvane.App;

/// <summary>The contents of the info window about a unit, a region or a town. There are no rows
/// about what the reader may not know.</summary>
sealed record InfoPage(object about, string title)
{
    public QV_NationSide? side { get; init; }

    /// <summary>The line under the title: the owner and the place.</summary>
    public string place { get; init; } = "";

    /// <summary>Small marks under the title.</summary>
    public IReadOnlyList<InfoBadge> marks { get; init; } = [];

    public string? picture { get; init; }
    public string pictureTip { get; init; } = "";

    /// <summary>Badges on the picture. Without a picture, they are shown beside the marks.</summary>
    public IReadOnlyList<InfoBadge> badges { get; init; } = [];

    public IReadOnlyList<InfoRow> rows { get; init; } = [];
    public Worth? worth { get; init; }

    /// <summary>The page for a reader of this side. Null if there is nothing that may be shown.</summary>
    public static InfoPage? of(object? about, ScenarioController sc, QV_NationSide? reader) =>
        about switch
        {
            QV_UnitStack { count: 1 } stack => of(stack[0], sc, reader),
            QV_Unit unit when isKnown(unit, sc, reader) => UnitPage.of(unit, sc),
            QV_Region region => RegionPage.of(region, sc, reader),
            QV_Structure town => TownPage.of(town, sc, reader),
            _ => null,
        };

    /// <summary>Whether the reader's side may know the unit. Units of other sides on the map must be visible, and their counters must
    /// show what kind of unit they are.</summary>
    static bool isKnown(QV_Unit unit, ScenarioController sc, QV_NationSide? reader)
    {
        var owner = sc.nationSides.sideFor(unit.nation);
        return owner == reader
            || !unit.hasStatus(UnitStatusType.On_Map)
            || !unit.hidden
                && sc.regions.regionWith(unit, true, true) is { isUnderFow: false }
                && !StackFace.hidesKind(new(unit), owner, sc);
    }

    public static string yesOrNo(bool yes) => L.str(yes ? "General_Yes" : "General_No");

    /// <summary>The flag and name of a nation. Several nations may fight on one side, but cards and purchases tell them apart.</summary>
    public static Row nation(QV_Nation nation, ScenarioController sc)
    {
        var row = new Row { gap = 8, children = { InfoRow.written(L.str(nation.name)) } };
        if (AM.pictureFile(sc.current?.pathToNationsGraphx(nation.flagTexture)) is { } flag)
            row.children.Insert(0, new Image(flag) { size = new(28, 18) });
        return row;
    }

    /// <summary>A row with the nation of a region or town. Left out if it is the main nation of the side,
    /// because the side is already named.</summary>
    public static IEnumerable<InfoRow> nationWithin(QV_NationSide? side, QV_Nation? nation, ScenarioController sc)
    {
        if (nation != null && nation != side?.mainNation)
            yield return new("capital", L.str("Unit_Prop_Nation"), InfoPage.nation(nation, sc));
    }

    public static Node flag(QV_NationSide? side) => new FlagFace(SideLooks.of(side)) { size = new(28, 18) };
}

sealed record InfoBadge(string icon, string text = "", bool isAlarm = false, string tip = "");

/// <summary>A row of the page: a fact with its value, as text or as a small picture.</summary>
sealed record InfoRow(string icon, string label, Node value)
{
    public InfoRow(string icon, string label, string value)
        : this(icon, label, written(value)) { }

    public static Label written(string value, Color? color = null) => new(value) { font = Cuts.row, color = color };
}
