namespace Orvane.App;

/// <summary>The plate of a region's town, with icons for what is in it and what happens to it.</summary>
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

    /// <summary>The icons above the name on the plate, each with a number.</summary>
    public (string icon, int level)[] discs { get; private set; } = [];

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

    // Returns the star for the town's plate. If the region's own name is not visible, the plate also shows the star of an important region.
    Star starOf(QV_Structure town) =>
        town is { isStrategic: true, structureSize: StructureSizeType.Big } ? Star.Large
        : pointsOf(town) > 1 ? Star.Medium
        : town.isStrategic || regionView is { isNamed: false, region.isStrategic: true } ? Star.Small
        : Star.None;

    /// <summary>The most victory points that any side gains or loses when the town changes hands.</summary>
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
        // Only the owner may see which units are inside and which are being built.
        if (isOwn && town.unitCount > 0)
            yield return ("land", town.unitCount);
        if (regionView.production is { isEmpty: false } built)
            yield return ("production", built.count);
    }

    /// <summary>Shows an outline while units that are dropped here would enter the town. Null removes it.</summary>
    public void setHighlighted(Color? color) => surface = color is { } ring ? new Ring(ring, 3, 5, 4) : null;
}
