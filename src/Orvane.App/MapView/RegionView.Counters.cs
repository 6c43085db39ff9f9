namespace Orvane.App;

// Shows the counters in a region: one for each stack, and smaller ones for units that can leave a town or a ship in this phase.
partial class RegionView
{
    // The distances between two counters side by side (`apart`), between two counters one above the other (`above`), and between a counter
    // and the sign of a battle. All are in map units.
    const float apart = 27,
        above = 25,
        inBattle = 23;

    readonly List<RegionAnchorUnitView> stacks = [];

    // How far the counters are above the middle of the region, in map units. They are higher if the region has a town, which needs the room
    // below them.
    float middle => region.hasStructure ? -8 : -3;

    /// <summary>The place for the sign of a battle. There is room for a counter on each side of it. At sea, both counters stay on the
    /// water if possible, because ships that stand on a coast look like an army.</summary>
    Vector2 battlePlace
    {
        get
        {
            var usual = map.onChart(heart + new Vector2(0, middle), apart / 2, inBattle);
            return isLand ? usual : usual + around.MinBy(cost);

            float cost(Vector2 step)
            {
                var (left, right) = (usual + step - new Vector2(inBattle, 0), usual + step + new Vector2(inBattle, 0));
                return step.Length()
                    + 60 * sides.Count(side => !containsPoint(left + side))
                    + 60 * sides.Count(side => !containsPoint(right + side));
            }
        }
    }

    public IReadOnlyList<RegionAnchorUnitView> unitViews => stacks;

    public RegionAnchorUnitView? unitViewFor(QV_Unit? unit) => stacks.Find(view => view.shows(unit));

    public RegionAnchorUnitView? unitViewFor(QV_UnitStack? units) => unitViewFor(units?[0]);

    public RegionAnchorUnitView? unitViewFor(RegionAnchorUnit slot) => stacks.Find(view => view.host == slot);

    public IEnumerable<RegionAnchorUnitView> unitViewsForSide(QV_NationSide? side) => stacks.Where(view => view.owner == side);

    /// <summary>Updates everything that the map shows in this region. With `withEffect`, new counters appear with an animation.</summary>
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

    /// <summary>Returns the place on the map where these units will be after the next update: at their own counter, at their town or at the
    /// ship that carries them.</summary>
    public Vector2 placeFor(QV_UnitStack units)
    {
        foreach (var (_, here, place) in standing())
            if (here.contains(units[0], true))
                return place;
        return region.structure?.contains(units[0]) == true ? townPlace : heart;
    }

    /// <summary>A counter that the region should have. `host` is what its units are in: a place for stacks, a town or a ship.</summary>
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

    /// <summary>Finds places for all counters in the region, so that none covers another. A single stack is placed in the middle. In a
    /// battle there must be room for its sign between the enemies.</summary>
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
            // In a battle, the side that holds more land on the left is placed on the left of the sign.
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
        if (!region.isInBattle && all.Count > 1)
            lineUp(all);
        for (int i = 0; i < all.Count; i++)
            all[i] = all[i] with { place = map.onChart(all[i].place, apart / 2) };
    }

    /// <summary>Puts all counters side by side or one above the other, if they then extend less into the neighbouring regions and cover
    /// less there. This matters in small regions.</summary>
    void lineUp(List<Standing> all)
    {
        float now = all.Sum(one => costOf(one.place));
        if (now < 60)
            return;
        var middleOfAll = heart + new Vector2(0, middle);
        var (best, least) = (Array.Empty<Vector2>(), now);
        foreach (var between in (ReadOnlySpan<Vector2>)[new(apart, 0), new(0, above)])
        foreach (var step in around)
        {
            Vector2[] line = [.. all.Select((_, i) => middleOfAll + step + between * (i - (all.Count - 1) / 2f))];
            if (step.Length() + line.Sum(costOf) is var cost && cost < least)
                (best, least) = (line, cost);
        }
        for (int i = 0; i < best.Length; i++)
            all[i] = all[i] with { place = best[i] };

        float costOf(Vector2 place)
        {
            var room = new Rect(place - new Vector2(apart, above) / 2, new(apart, above));
            return (containsPoint(place) ? 0 : 400)
                + sides.Count(side => !containsPoint(place + side)) * 60
                + hiddenBy(room)
                // On a very small island, a counter is better partly on the water than on most of the name.
                + MathF.Max(0, (block?.hidden(room) ?? 0) - apart * above / 3);
        }
    }

    /// <summary>Moves counters apart that overlap. This may push a counter onto a third one, so it is repeated several times.</summary>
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

    // Four points around the middle of a counter. They must be inside the region, because otherwise players could think that the stack is
    // in the neighbouring region.
    static readonly Vector2[] sides = [new(-apart / 3, 0), new(apart / 3, 0), new(0, -above / 3), new(0, above / 3)];

    MapBlock[]? neighbours;

    /// <summary>Returns how much of names, towns and the places of other armies a counter would cover here, as an area in map units. Its own
    /// region's place for counters is free for it.</summary>
    float hiddenBy(Rect room)
    {
        if (map.blocks.Count == 0)
            return 0;
        neighbours ??= [.. map.blocks.Where(block => Outline.around(block.outline).grow(40).meets(bounds))];
        return neighbours.Sum(other => other == block ? other.hidden(room) : other.covered(room));
    }

    /// <summary>Returns a place for a stack near the place where the player has dropped it, at which it covers less of towns, names and
    /// other counters.</summary>
    Vector2 freePlaceNear(Vector2 place, IEnumerable<Standing> others)
    {
        var size = new Vector2(apart, above);
        if (map.blocks.Count == 0)
            return place;
        Standing[] taken = [.. others];
        var (best, least) = (place, float.MaxValue);
        foreach (var step in around)
        {
            var room = new Rect(place + step - size / 2, size);
            float cost =
                step.Length() * 2
                + hiddenBy(room)
                + taken.Sum(other => new Rect(other.place - size / 2, size).common(room) is var both ? 2 * both.width * both.height : 0)
                + (containsPoint(place + step) ? 0 : 400)
                + sides.Count(side => !containsPoint(place + step + side)) * 60;
            if (cost < least)
                (best, least) = (place + step, cost);
        }
        return best;
    }

    /// <summary>Returns whether the land of a side is to the left or to the right of this region. The result is the average distance of the
    /// neighbouring regions that belong to the side, in map units: negative to the left, positive to the right, and 0 if there are
    /// none.</summary>
    float homeOf(QV_NationSide? side)
    {
        List<RegionView> land =
        [
            .. map.bordersOf(this).SelectMany(border => border.sides).Where(view => view != this && view.owner == side),
        ];
        return land.Sum(view => view.position.X - position.X) / Math.Max(1, land.Count);
    }

    /// <summary>Adds small counters for units of the player that can leave their town or ship in this phase, so that the player can drag
    /// them out.</summary>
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
            var able = units.withoutDead().withoutMoveLocked();
            // Troops can land even if they have used up their moves to go aboard. If others on the ship have moves left, those land first.
            bool canLand = domain == DomainType.Land && host is QV_Unit;
            if (!canLand || !able.allImmobile(true))
                able = able.withoutImmobile(true);
            able.removeAll(unit => all.Exists(one => one.units.contains(unit)));
            if (!able.isEmpty)
                all.Add(new(host, able, isTaken(place) ? beside(place) : place));
        }

        // Whether another counter already covers too much of this place. The small counters of units in towns and ships may overlap a
        // little.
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

    /// <summary>Highlights the stacks that may move in this phase, and makes the player's other stacks smaller.</summary>
    public void setAllowedMovingDomain(DomainType domain, QV_NationSide? side)
    {
        updateAnchorsView();
        foreach (var view in stacks)
            view.setAllowedMovingDomain(domain, side);
    }
}
