namespace Orvane.Rules;

/// <summary>Finds out what a side sees of the map under fog of war.</summary>
public static class FogOfWar
{
    /// <summary>Returns the regions that the side sees. While a stack moves on the screen, pass the region where it is shown, because in
    /// the model it has already arrived.</summary>
    public static QV_RegionList? getVisibleRegions(
        QV_RegionController? regions,
        QV_NationSide? viewingSide,
        QV_UnitStack? movingStack = null,
        QV_Region? curStackRegion = null
    )
    {
        if (regions == null || viewingSide == null)
            return null;
        if (viewingSide.fowType == FOWType.None)
            return regions.toRegionList;

        HashSet<Guid> known = [];
        List<QV_Region> seen = [];
        foreach (var region in regions.regions)
        {
            if (region.isInBattle && region.hasAlliedUnit(viewingSide, false, false))
                see(region);
            if (!isReferenceRegion(region, viewingSide, movingStack, curStackRegion))
                continue;
            see(region);
            foreach (var near in getNeighbourRegions(region, viewingSide.fowViewRange) ?? [])
                if (!near.infiniteFOWDistance)
                    see(near);
        }
        return new(seen);

        void see(QV_Region region)
        {
            if (known.Add(region.id))
                seen.Add(region);
        }
    }

    /// <summary>Whether the side sees the surroundings of this region, because it has units, a structure or land there.</summary>
    public static bool isReferenceRegion(
        QV_Region? region,
        QV_NationSide? viewingSide,
        QV_UnitStack? movingStack = null,
        QV_Region? curStackRegion = null
    )
    {
        if (region == null || viewingSide == null || !region.playable || (movingStack == null) != (curStackRegion == null))
            return false;
        if (viewingSide.fowType == FOWType.None)
            return true;
        if (viewingSide.fowType == FOWType.StacksStructuresRegions && region.domain != DomainType.Sea && region.nationSide == viewingSide)
            return true;
        if (region.structure is { } built && viewingSide.contains(built.nation))
            return true;
        if (movingStack == null || !viewingSide.contains(movingStack.nation))
            return region.hasAlliedUnit(viewingSide, false, false);
        return region == curStackRegion || !region.unitsAllied(viewingSide, false).without(movingStack).isEmpty;
    }

    /// <summary>All regions within this number of connections of any kind, without the region itself. Null when there are none.</summary>
    public static QV_Region[]? getNeighbourRegions(QV_Region? region, int range)
    {
        if (region == null || range < 1)
            return null;
        List<QV_Region> found = [region];
        HashSet<Guid> known = [region.id];
        for (int ring = 0, from = 0; ring < range; ring++)
        for (int end = found.Count; from < end; from++)
            foreach (var near in found[from].neighbours)
                if (known.Add(near.id))
                    found.Add(near);
        return found.Count == 1 ? null : [.. found.Skip(1)];
    }
}
