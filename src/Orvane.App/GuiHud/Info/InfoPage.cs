namespace Orvane.App;

/// <summary>What the info window shows about a unit, a region or a town. It contains only what the reader may know.</summary>
sealed record InfoPage(object about, string title)
{
    public QV_NationSide? side { get; init; }

    /// <summary>The line under the title of the page, for example the owner and the place of a unit.</summary>
    public string place { get; init; } = "";

    /// <summary>Small icons with texts, shown under the title of the page.</summary>
    public IReadOnlyList<InfoBadge> marks { get; init; } = [];

    public string? picture { get; init; }
    public string pictureTip { get; init; } = "";

    /// <summary>Small icons with texts, shown on the picture. If the page has no picture, they are shown with the `marks` under the
    /// title.</summary>
    public IReadOnlyList<InfoBadge> badges { get; init; } = [];

    public IReadOnlyList<InfoRow> rows { get; init; } = [];
    public Worth? worth { get; init; }

    /// <summary>Returns the page about a thing, for a reader who plays this side. Null if the reader may know nothing about it.</summary>
    public static InfoPage? of(object? about, ScenarioController sc, QV_NationSide? reader) =>
        about switch
        {
            QV_UnitStack { count: 1 } stack => of(stack[0], sc, reader),
            QV_Unit unit when isKnown(unit, sc, reader) => UnitPage.of(unit, sc),
            QV_Region region => RegionPage.of(region, sc, reader),
            QV_Structure town => TownPage.of(town, sc, reader),
            _ => null,
        };

    /// <summary>Whether a player of this side may read about the unit. If it belongs to another side and is on the map, the player must be
    /// able to see it, and its counter must show its kind.</summary>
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

    /// <summary>Returns the flag and the name of a nation, in one row. Several nations can belong to the same side.</summary>
    public static Row nation(QV_Nation nation, ScenarioController sc)
    {
        var row = new Row { gap = 8, children = { InfoRow.written(L.str(nation.name)) } };
        if (AM.pictureFile(sc.current?.pathToNationsGraphx(nation.flagTexture)) is { } flag)
            row.children.Insert(0, new Image(flag) { size = new(28, 18) });
        return row;
    }

    /// <summary>Returns a row with the nation to which a region or town belongs. There is no such row for the main nation of a side,
    /// because the page already names the side.</summary>
    public static IEnumerable<InfoRow> nationWithin(QV_NationSide? side, QV_Nation? nation, ScenarioController sc)
    {
        if (nation != null && nation != side?.mainNation)
            yield return new("capital", L.str("Unit_Prop_Nation"), InfoPage.nation(nation, sc));
    }

    public static Node flag(QV_NationSide? side) => new FlagFace(SideLooks.of(side)) { size = new(28, 18) };
}

sealed record InfoBadge(string icon, string text = "", bool isAlarm = false, string tip = "");

/// <summary>A row of the info window. It has a title and a value, which is a text or a small picture.</summary>
sealed record InfoRow(string icon, string label, Node value)
{
    public InfoRow(string icon, string label, string value)
        : this(icon, label, written(value)) { }

    public static Label written(string value, Color? color = null) => new(value) { font = Cuts.row, color = color };
}
