namespace Orvane.App;

// The counters in the region: one for each occupied slot, and small ones for units that may now leave a town or a ship.
partial class RegionView
{
    // In map units: the distances between two counters beside and above each other, and from a counter to the mark of a battle.
    const float apart = 27,
        above = 25,
        inBattle = 23;

    readonly List<RegionAnchorUnitView> stacks = [];

    // The height of counters relative to `heart`. A town below them needs more room.
    float middle => region.hasStructure ? -8 : -3;

    // The place of a battle's mark, with room for a counter on each side.
    Vector2 battlePlace => map.onChart(heart + new Vector2(0, middle), apart / 2, inBattle);

    public IReadOnlyList<RegionAnchorUnitView> unitViews => stacks;

    public RegionAnchorUnitView? unitViewFor(QV_Unit? unit) => stacks.Find(view => view.shows(unit));

    public RegionAnchorUnitView? unitViewFor(QV_UnitStack? units) => unitViewFor(units?[0]);

    public RegionAnchorUnitView? unitViewFor(RegionAnchorUnit slot) => stacks.Find(view => view.host == slot);

    public IEnumerable<RegionAnchorUnitView> unitViewsForSide(QV_NationSide? side) => stacks.Where(view => view.owner == side);

    /// <summary>Updates everything in the region from the model. `withEffect` animates new counters.</summary>
    public void updateAnchorsView(bool withEffect = false)
    {
        updateOwner();
        isInBattle = region.isInBattle;
        var now = standing();
        foreach (var gone in stacks.FindAll(view => !now.Exists(one => one.host == view.host)))
        {
            stacks.Remove(gone);
            if (map.selectedUnitView == gone)
                map.unSelectUnit();
            gone.remove();
        }
        foreach (var (host, units, place) in now)
        {
            if (stacks.Find(view => view.host == host) is { } known)
            {
                known.update(units);
                known.standAt(place);
                continue;
            }
            var view = new RegionAnchorUnitView(map, this, host) { position = place };
            stacks.Add(view);
            map.counters.add(view);
            view.update(units);
            if (withEffect)
                VisualEffects.growIn(view, view.usualSize);
        }
        updateStructure();
        updateMarks();
    }

    /// <summary>Returns where the units will be shown after the next update: in their slot, in their
    /// structure or with their transporter.</summary>
    public Vector2 placeFor(QV_UnitStack units)
    {
        foreach (var (_, here, place) in standing())
            if (here.contains(units[0], true))
                return place;
        return region.structure?.contains(units[0]) == true ? townPlace : heart;
    }

    /// <summary>The units of one counter. `host` is the region's slot, or the structure or unit that they may leave.</summary>
    sealed record Standing(object host, QV_UnitStack units, Vector2 place);

    List<Standing> standing()
    {
        List<Standing> all = [];
        foreach (var slot in region.unitsAnchors())
            if (slot.toStack.withoutDead() is { isEmpty: false } units)
                all.Add(new(slot, units, position + Map.toChart(new(slot.regionPosition.X, slot.regionPosition.Y))));
        keepApart(all);
        addGuests(all);
        return all;
    }

    /// <summary>Places counters at their slots, but never on top of each other. A single stack takes the middle, and enemies
    /// leave room for the battle's mark.</summary>
    void keepApart(List<Standing> all)
    {
        int alone =
            all.Count(one => one.host is RegionAnchorUnit { isDefaultAnchor: true }) == 1
                ? all.FindIndex(one => one.host is RegionAnchorUnit { isDefaultAnchor: true })
                : -1;
        if (alone >= 0)
            all[alone] = all[alone] with { place = heart + new Vector2(0, middle) };
        if (region.isInBattle && all.Count > 1)
        {
            // In a battle, the counters of each side are placed towards its own land.
            var first = all.OrderBy(one => one.place.X).Select(one => map.sc.nationSides.sideFor(one.units.nation)).MinBy(homeOf);
            for (int i = 0; i < all.Count; i++)
                all[i] = all[i] with
                {
                    place = battlePlace + new Vector2(map.sc.nationSides.sideFor(all[i].units.nation) == first ? -inBattle : inBattle, 0),
                };
        }
        else
            for (int i = 0; i < all.Count; i++)
                if (i != alone)
                    all[i] = all[i] with { place = freePlaceNear(all[i].place, all.Where((_, at) => at < i || at == alone)) };
        pushApart(all);
        for (int i = 0; i < all.Count; i++)
            all[i] = all[i] with { place = map.onChart(all[i].place, apart / 2) };
    }

    /// <summary>Moves overlapping counters apart, in the direction in which they overlap less. This may push them onto
    /// a third one, so it is repeated.</summary>
    static void pushApart(List<Standing> all)
    {
        for (int round = 0; round < 6; round++)
        for (int i = 0; i < all.Count; i++)
        for (int other = i + 1; other < all.Count; other++)
        {
            var between = all[other].place - all[i].place;
            float wide = apart - MathF.Abs(between.X),
                high = above - MathF.Abs(between.Y);
            if (wide <= .1f || high <= .1f)
                continue;
            var push =
                wide <= high ? new Vector2(between.X < 0 ? -wide / 2 : wide / 2, 0) : new Vector2(0, between.Y < 0 ? -high / 2 : high / 2);
            all[i] = all[i] with { place = all[i].place - push };
            all[other] = all[other] with { place = all[other].place + push };
        }
    }

    static readonly Vector2[] around =
    [
        .. from distance in (float[])[0, 8, 16, 24, 32, 40]
        from way in Enumerable.Range(0, distance == 0 ? 1 : 12)
        select distance * new Vector2(MathF.Cos(way * MathF.Tau / 12), MathF.Sin(way * MathF.Tau / 12)),
    ];

    // Points of a counter that should be inside the region. A counter across a border could belong to either side of it.
    static readonly Vector2[] sides = [new(-apart / 3, 0), new(apart / 3, 0), new(0, -above / 3), new(0, above / 3)];

    MapBlock[]? neighbours;

    /// <summary>A stack may be dropped where it would hide a town's plate, a name or other counters. Returns a
    /// place nearby where it hides less.</summary>
    Vector2 freePlaceNear(Vector2 place, IEnumerable<Standing> others)
    {
        var size = new Vector2(apart, above);
        if (map.blocks.Count == 0)
            return place;
        Rect[] taken = [.. others.Select(one => new Rect(one.place - size / 2, size))];
        neighbours ??= [.. map.blocks.Where(block => Outline.around(block.outline).grow(40).meets(bounds))];
        var (best, least) = (place, float.MaxValue);
        foreach (var step in around)
        {
            var room = new Rect(place + step - size / 2, size);
            float cost =
                step.Length() * 2
                + neighbours.Sum(block => block.hidden(room))
                + taken.Sum(other => other.common(room) is var both ? 2 * both.width * both.height : 0)
                + (containsPoint(place + step) ? 0 : 400)
                + sides.Count(side => !containsPoint(place + step + side)) * 60;
            if (cost < least)
                (best, least) = (place + step, cost);
        }
        return best;
    }

    /// <summary>Returns how far to the right the side's neighbouring regions are on average, in map units.
    /// Negative: to the left. 0 without any.</summary>
    float homeOf(QV_NationSide? side) =>
        map.bordersOf(this)
            .SelectMany(border => border.sides)
            .Where(view => view != this && view.owner == side)
            .Select(view => view.position.X - position.X)
            .DefaultIfEmpty()
            .Average();

    /// <summary>In a movement phase, adds counters for the player's units that can leave towns and ships,
    /// so that they can be dragged out.</summary>
    void addGuests(List<Standing> all)
    {
        var domain = map.allowedMovingDomain;
        if (domain is DomainType.None or DomainType.All || map.watcher is not { } side)
            return;
        foreach (var (_, units, place) in all.ToArray())
        {
            if (!side.contains(units.nation))
                continue;
            foreach (var carrier in units)
                if (carrier.transportedUnits is { isEmpty: false } load)
                    invite(carrier, load.withMainMoveDomain(domain), place);
        }
        if (region.structure is { } town && side.contains(town.nation))
            invite(town, town.toStack.withMoveDomain(domain), heart + new Vector2(0, middle));

        void invite(object host, QV_UnitStack units, Vector2 place)
        {
            var able = units.withoutDead().withoutMoveLocked().withoutImmobile(true);
            able.removeAll(unit => all.Exists(one => one.units.contains(unit)));
            if (!able.isEmpty)
                all.Add(new(host, able, isTaken(place) ? beside(place) : place));
        }

        // Counters of units in towns and ships are smaller, and a little of them may be hidden.
        bool isTaken(Vector2 place) =>
            all.Exists(one => MathF.Abs(one.place.X - place.X) < .8f * apart && MathF.Abs(one.place.Y - place.Y) < .8f * above);

        Vector2 beside(Vector2 place)
        {
            Vector2[] around =
            [
                place + new Vector2(25, 2),
                place + new Vector2(-22, 2),
                place + new Vector2(25, -12),
                place + new Vector2(-22, -12),
                place + new Vector2(8, -24),
            ];
            Vector2[] free = [.. around.Where(near => !isTaken(near)).DefaultIfEmpty(around[0])];
            return Typesetter.freest(map.blocks, new(17), Array.FindAll(free, containsPoint) is { Length: > 0 } own ? own : free);
        }
    }

    /// <summary>Invites the player to move the stacks that may move now, and makes the others smaller.</summary>
    public void setAllowedMovingDomain(DomainType domain, QV_NationSide? side)
    {
        updateAnchorsView();
        foreach (var view in stacks)
            view.setAllowedMovingDomain(domain, side);
    }
}
