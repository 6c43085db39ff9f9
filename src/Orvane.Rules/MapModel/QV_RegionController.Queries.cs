namespace Orvane.Rules;

public partial class QV_RegionController
{
    public QV_RegionList toRegionList => new(regions);
    public List<QV_Region> toList => [.. regions];
    public int this[QV_Region? region] =>
        region == null ? -1
        : (uint)region.place < (uint)regions.Length && ReferenceEquals(regions[region.place], region) ? region.place
        : Array.IndexOf(regions, region);
    public QV_Region? this[string name] => Array.Find(regions, region => region.name.Trim() == name.Trim());

    public QV_Region? regionWithName(string name) => Array.Find(regions, region => region.name == name);

    QV_RegionList? where(Predicate<QV_Region> fits)
    {
        var found = Array.FindAll(regions, fits);
        return found.Length == 0 ? null : new QV_RegionList(found);
    }

    /// <summary>The regions of the area with this name. Empty when there are none, null when no name is given.</summary>
    public QV_RegionList? regionsForArea(string? areaName) =>
        string.IsNullOrEmpty(areaName) ? null : new(regions.Where(region => region.areas?.Contains(areaName) ?? false));

    public QV_RegionList? regionsFor(QV_NationSide? side) => side == null ? null : where(side.contains);

    public QV_RegionList? regionsFor(QV_Player? player) => regionsFor(player?.nationSide);

    public int countFor(QV_Player? player) => regionsFor(player)?.count ?? 0;

    public QV_RegionList? regionsAllowingProduction(QV_Unit? unit) => unit == null ? null : where(region => region.canProduce(unit));

    public bool unitHasProductionPlaces(QV_Unit? unit) =>
        unit != null && (unit.produceEverywhere || Array.Exists(regions, region => region.enabled && region.canProduce(unit)));

    public QV_Region? getProductionRegion(QV_Unit? unit) => Array.Find(regions, region => region.produces(unit));

    // The region where each unit was found last. It is checked first, because most units are still there and need no search.
    readonly Dictionary<Guid, QV_Region> lastFound = [];

    public QV_Region? regionWith(QV_Unit? unit, bool inStructure, bool includeTransported)
    {
        if (unit == null)
            return null;
        if (lastFound.TryGetValue(unit.id, out var known) && known.contains(unit, inStructure, includeTransported))
            return known;
        foreach (var region in regions)
            if (region.contains(unit, inStructure, includeTransported))
                return lastFound[unit.id] = region;
        return null;
    }

    public QV_Region? withStructure(QV_Structure? structure)
    {
        if (structure == null)
            return null;
        foreach (var region in regions)
            if (region.contains(structure))
                return region;
        return null;
    }

    /// <summary>The regions of all structures, by the structure's id.</summary>
    internal Dictionary<Guid, QV_Region> byStructure()
    {
        Dictionary<Guid, QV_Region> homes = [];
        foreach (var region in regions)
        foreach (var anchor in region.anchors.anchors)
            if (anchor is RegionAnchorStructure { structure: { } structure })
                homes.TryAdd(structure.id, region);
        return homes;
    }

    public QV_UnitStackList regionsStacksFor(QV_NationSide? side, bool inStructureUnits) =>
        new(regions.Select(region => region.unitsAllied(side, inStructureUnits)).Where(stack => !stack.isEmpty));

    public QV_RegionList getRegionListFromGuidList(IEnumerable<Guid>? guids) =>
        new((guids ?? []).Select(id => this[id]).OfType<QV_Region>().Distinct());

    /// <summary>The regions where the player fights a battle. Those where the player only has aircraft
    /// with orders to bomb are left out.</summary>
    public QV_RegionList? battleList(DomainType domain, QV_Player? currentPlayer) =>
        currentPlayer?.nationSide is not { } side
            ? null
            : where(region =>
                region.domain == domain
                && region.isInBattle
                && !region.unitsAllied(side, false).isBombing
                && region.hasEnemyUnit(side, false)
            );

    public QV_RegionList? siegeList(QV_NationSide? side, bool withModificators) =>
        side == null ? null : where(region => side.contains(region) && ZUN_PhaseSiege.hasSiege(region, withModificators));
}
