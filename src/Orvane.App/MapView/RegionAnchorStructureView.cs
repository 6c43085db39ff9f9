namespace Orvane.App;

/// <summary>The sign of a region's town on the map: its name, with icons for its port, its fortress, a siege and the like.</summary>
sealed class RegionAnchorStructureView : Node
{
    readonly Map map;
    string shown = "";

    public RegionAnchorStructureView(Map map, RegionView regionView, RegionAnchorStructure slot)
    {
        this.map = map;
        this.regionView = regionView;
        this.slot = slot;
        name = "town";
        solid = true;
        tipContent = () => map.mayRead && structure is { } town ? MapTips.of(town, this, map) : null;
    }

    public RegionView regionView { get; }
    public RegionAnchorStructure slot { get; }
    public QV_Structure? structure => slot.structure;
    public string title { get; private set; } = "";

    /// <summary>The icons above the name of the town. `level` is the number on the icon.</summary>
    public (string icon, int level)[] discs { get; private set; } = [];

    /// <summary>The size of the row of icons above the name of the town. Its width is 0 if the town has no icons.</summary>
    public Vector2 icons => children is [TownPlate plate] ? plate.children[0].size : Vector2.Zero;

    // The rest of the area must not take clicks, because it can cover the name of a neighbouring town.
    public override bool covers(Vector2 point) => children is [TownPlate plate] && plate.shows(point);

    public void update()
    {
        if (structure is not { } town)
            return;
        title = L.str(town.shortName == "" ? town.name : town.shortName);
        var look = SideLooks.of(town.nation);
        discs = [.. discsOf(town)];
        string now = $"{title}|{look.color}|{starOf(town)}|{string.Join(',', discs)}";
        if (now == shown)
            return;
        shown = now;
        children.clear();
        children.Add(new TownPlate(look, title, discs, starOf(town)) { touchable = false });
    }

    // Returns the star that shows the importance of the town. If the name of the region is hidden, the town also shows the star of its
    // region.
    Star starOf(QV_Structure town) =>
        town is { isStrategic: true, structureSize: StructureSizeType.Big } ? Star.Large
        : pointsOf(town) > 1 ? Star.Medium
        : town.isStrategic || regionView is { isNamed: false, region.isStrategic: true } ? Star.Small
        : Star.None;

    /// <summary>Returns how many victory points the town is worth: the largest number that any side gains or loses when it is
    /// taken.</summary>
    int pointsOf(QV_Structure town) =>
        Worth.of(town, map.sc.nationSides.sideFor(town.nation)) is { } worth
            ? worth.sides.Max(side => Math.Abs(worth.stake(side).points))
            : 0;

    IEnumerable<(string icon, int level)> discsOf(QV_Structure town)
    {
        bool inFog = regionView.isUnderFOW,
            isOwn = map.watcher?.contains(town.nation) == true;
        if (town.isPort)
            yield return ("port", 1);
        if (town.isAirport)
            yield return ("airport", 1);
        if (town.isFortification)
            yield return ("fortress", TownPage.defence(town, regionView.region));
        if (town.isTradingPost)
            yield return ("trading-post", 1);
        if (!inFog && town.hasSiege(false))
            yield return ("siege", 1);
        if (!inFog && town.hasBlockade)
            yield return ("blockade", 1);
        // The number of units in the town and of units that are being built is shown only to the owner, because it is secret.
        if (isOwn && town.unitCount > 0)
            yield return ("land", town.unitCount);
        if (regionView.production is { isEmpty: false } built)
            yield return ("production", built.count);
    }

    /// <summary>Draws an outline in this colour around the town, to show that the dragged units can be dropped into it. Null removes the
    /// outline.</summary>
    public void setHighlighted(Color? color) => surface = color is { } ring ? new Ring(ring, 3, 5, 4) : null;
}
