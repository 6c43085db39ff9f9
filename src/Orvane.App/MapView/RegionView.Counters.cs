namespace Orvane.App;

// Who stands in the region: one counter for each occupied slot.
partial class RegionView
{
    // Between the middles of two counters, in units of the map.
    const float apart = 27, above = 25, inBattle = 23;

    /// A town below needs room.
    float middle => region.hasStructure ? -8 : -3;

    readonly List<RegionAnchorUnitView> stacks = [];

    public IReadOnlyList<RegionAnchorUnitView> unitViews => stacks;

    public RegionAnchorUnitView? unitViewFor(QV_Unit? unit) => stacks.Find(view => view.shows(unit));
    public RegionAnchorUnitView? unitViewFor(QV_UnitStack? units) => unitViewFor(units?[0]);
    public IEnumerable<RegionAnchorUnitView> unitViewsForSide(QV_NationSide? side) => stacks.Where(view => view.owner == side);

    /// Brings all that stands here up to date with the model. New counters grow in when asked to.
    public void updateAnchorsView(bool withEffect = false)
    {
        updateOwner();
        isInBattle = region.isInBattle;
        var places = placesOf();
        foreach (var gone in stacks.FindAll(view => !places.ContainsKey(view.slot)))
        {
            stacks.Remove(gone);
            gone.remove();
        }
        foreach (var (slot, place) in places)
        {
            if (stacks.Find(view => view.slot == slot) is { } known)
            {
                known.update();
                known.standAt(place);
                continue;
            }
            var view = new RegionAnchorUnitView(map, this, slot) { position = place };
            stacks.Add(view);
            map.counters.add(view);
            view.update();
            if (withEffect) VisualEffects.growIn(view);
        }
        updateStructure();
        updateMarks();
    }

    /// Where the units will be seen once the region is up to date: on their slot, in their structure, with their transport.
    public Vector2 placeFor(QV_UnitStack units)
    {
        foreach (var (slot, place) in placesOf())
            if (slot.contains(units[0], true)) return place;
        return region.structure?.contains(units[0]) == true ? townPlace : position;
    }

    /// Counters stand where their slots are, but never on each other: a lone one takes the middle, enemies leave room for the battle.
    Dictionary<RegionAnchorUnit, Vector2> placesOf()
    {
        List<(RegionAnchorUnit slot, Vector2 at)> all = [];
        foreach (var slot in region.unitsAnchors())
            if (slot.toStack.withoutDead() is { isEmpty: false }) all.Add((slot, position + Map.toChart(new(slot.regionPosition.X, slot.regionPosition.Y))));

        int fixedOnes = all.Count(one => one.slot.isDefaultAnchor);
        if (fixedOnes == 1)
            for (int i = 0; i < all.Count; i++)
                if (all[i].slot.isDefaultAnchor) all[i] = (all[i].slot, position + new Vector2(0, middle));
        if (region.isInBattle) faceEachOther(all);

        for (int round = 0; round < 6; round++)
            for (int i = 0; i < all.Count; i++)
                for (int other = i + 1; other < all.Count; other++)
                {
                    var between = all[other].at - all[i].at;
                    float wide = apart - MathF.Abs(between.X), high = above - MathF.Abs(between.Y);
                    if (wide <= .1f || high <= .1f) continue;
                    var push = wide <= high ? new Vector2(between.X < 0 ? -wide / 2 : wide / 2, 0) : new Vector2(0, between.Y < 0 ? -high / 2 : high / 2);
                    all[i] = (all[i].slot, all[i].at - push);
                    all[other] = (all[other].slot, all[other].at + push);
                }
        return all.ToDictionary(one => one.slot, one => one.at);
    }

    void faceEachOther(List<(RegionAnchorUnit slot, Vector2 at)> all)
    {
        if (all.Count < 2) return;
        var first = map.sc.nationSides.sideFor(all.MinBy(one => one.at.X).slot.nation);
        for (int i = 0; i < all.Count; i++)
        {
            bool left = map.sc.nationSides.sideFor(all[i].slot.nation) == first;
            all[i] = (all[i].slot, position + new Vector2(left ? -inBattle : inBattle, middle));
        }
    }

    /// For who may move now: they invite to be moved, the others step back.
    public void setAllowedMovingDomain(DomainType domain, QV_NationSide? side)
    {
        foreach (var view in stacks) view.setAllowedMovingDomain(domain, side);
    }
}
