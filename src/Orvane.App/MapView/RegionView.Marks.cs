namespace Orvane.App;

// Shows the name, the town and the icons of a region. Icons that would reveal something about an enemy are hidden in the fog of war.
partial class RegionView
{
    readonly List<Node> marks = [];

    // Icons on the region that are hidden when the map is zoomed out, because they would be too small to be recognised.
    readonly List<Node> details = [];

    public RegionAnchorStructureView? structureView { get; private set; }

    public bool isInBattle { get; private set; }

    /// <summary>The point around which the counters, the town and the name of the region are placed.</summary>
    Vector2 heart;

    Vector2 townPlace => heart + new Vector2(0, 19);
    Vector2 namePlace => seaName?.place ?? heart + new Vector2(0, 17) + beside;

    /// <summary>How far the name of the region was moved to the side to avoid roads and railways. Only regions without a town need
    /// this.</summary>
    Vector2 beside;

    static readonly Vector2[] steps =
    [
        .. from y in new[] { 0, 4, 8 } from x in new[] { 0, -4, 4, -8, 8, -12, 12 } select new Vector2(x, y),
    ];

    internal void keepNameOffWays()
    {
        if (!isLand || structureView != null || nameNode == null)
            return;
        var usual = new Rect(namePlace - nameNode.size * Terrain.pixel / 2, nameNode.size * Terrain.pixel);
        beside = steps.MinBy(cost);
        placeName();

        float cost(Vector2 step)
        {
            var room = usual.moved(step);
            Vector2[] corners = [room.corner, new(room.right, room.y), new(room.x, room.bottom), new(room.right, room.bottom)];
            return 3 * map.waysUnder(room.grow(1))
                + 3 * corners.Count(corner => !Outline.contains(plainOutline, corner))
                + map.blocks.Sum(other => other == block ? 0 : other.covered(room.grow(1)))
                + step.Length() / 10;
        }
    }

    MapBlock? block,
        seaName;

    /// <summary>Returns the areas that the counters, the town and the name of the region take on the map.</summary>
    public MapBlock[] blocks()
    {
        // How much larger the name of a sea becomes when the map is zoomed out.
        const float pixel = Terrain.pixel,
            afar = 1.2f;
        var words =
            structureView is { } town ? room(town, townPlace - heart, 1.1f)
            : isLand ? room(nameNode!, namePlace - heart)
            : default;
        var counters = new Rect(-12.5f, middle - 15, 29, 28);
        if (isLand)
            return [block = new(position, plainOutline, counters, words)];
        seaName = new(namePlace, plainOutline, default, room(nameNode!, default, afar));
        // The area for counters at sea is a little larger, so that ships are not placed directly at the coast.
        return [block = new(position, plainOutline, counters.grow(3), words) { seaName = seaName }, seaName];

        static Rect room(Node node, Vector2 place, float grown = 1) =>
            new(place - node.size * pixel * grown / 2, node.size * pixel * grown);
    }

    /// <summary>Returns how much of the names, towns and counters of this region is inside `room`, as an area in map units.</summary>
    internal float covered(Rect room)
    {
        // How far a counter extends beyond its own size: several units look like a pile of counters, and small icons stick out at the
        // corner.
        const float pile = 8;
        float all = part(structureView) + part(nameNode);
        foreach (var counter in stacks)
            all += part(counter, pile);
        return all;

        float part(Node? words, float beside = 0)
        {
            if (words is not { visible: true })
                return 0;
            var size = (words.size + new Vector2(2 * beside)) * Terrain.pixel;
            var both = new Rect(words.position - size / 2, size).common(room);
            return both.width * both.height;
        }
    }

    /// <summary>Moves the town and the counters to the place that was found for them on the map.</summary>
    public void gather()
    {
        heart = block!.place;
        if (structureView != null)
            structureView.position = townPlace;
        updateAnchorsView();
    }

    void updateStructure()
    {
        if (region.structuresAnchor is not { enabled: true, structure: not null } slot)
        {
            structureView?.remove();
            structureView = null;
        }
        else
        {
            if (structureView == null)
            {
                structureView = new(map, this, slot) { position = townPlace };
                map.towns.add(structureView);
            }
            structureView.update();
        }
        placeName();
    }

    /// <summary>Whether the name of the region is visible on the map, and not only the name of its town.</summary>
    public bool isNamed => nameNode?.visible == true;

    /// <summary>Shows or hides the name of the region, and finds a place for it. It is hidden if the town has the same name, or if the
    /// region has a town and the map is zoomed out.</summary>
    internal void placeName()
    {
        showReachMark();
        if (nameNode == null)
            return;
        foreach (var detail in ways.Concat(details))
            detail.visible = !map.isSeenFromAfar;
        nameNode.position = structureView != null ? besideTown(nameNode.size * Terrain.pixel) : namePlace;
        nameNode.visible =
            structureView == null
            || structureView.title != title && !map.isSeenFromAfar && Outline.contains(plainOutline, nameNode.position);
        structureView?.update();
    }

    Vector2 besideTown(Vector2 room)
    {
        Vector2 above = heart + new Vector2(0, stacks.Count > 0 ? -27 : -9),
            below = townPlace + new Vector2(0, (structureView!.size.Y * Terrain.pixel + room.Y) / 2 + 1);
        return inside(below) > inside(above) ? below : above;

        int inside(Vector2 place) =>
            ((Vector2[])[new(-.5f, -.5f), new(0, -.5f), new(.5f, -.5f), new(-.5f, .5f), new(0, .5f), new(.5f, .5f)]).Count(corner =>
                Outline.contains(plainOutline, place + corner * room)
            );
    }

    void updateMarks()
    {
        foreach (var mark in marks)
            mark.remove();
        marks.Clear();
        details.Clear();
        showStripes();
        // Sources of supply are shown even in the fog of war, because they are no secret.
        if (region.isSupplySource)
            details.Add(
                structureView is { } town
                    ? add(supplyBeside(town), townPlace)
                    : add(new IconDisc("supply", radius: 11), at(RegionAnchorType.SupplySource))
            );
        if (!isUnderFOW)
            markEvents();
        foreach (var detail in details)
            detail.visible = !map.isSeenFromAfar;
    }

    /// <summary>Returns an icon for the left of the town's name. It is inside a node that is a little wider than the town, because it would
    /// otherwise move away from the name when the player zooms in.</summary>
    static Node supplyBeside(Node town) =>
        new() { size = town.size + new Vector2(48, 0), children = { new IconDisc("supply", radius: 11) { anchor = Anchor.bottomLeft } } };

    void markEvents()
    {
        if (isInBattle)
            add(new BattleMark(), battlePlace, map.counters);
        if (region.bombed is { bombedCount: > 0 } bombed)
        {
            // The mark is to the right of the counters. If that place is on the land of a neighbour, which would seem to be bombed, it is to the
            // left.
            var place = new Vector2(24, -14);
            if (map.regionAt(heart + place) is { isLand: true } there && there != this)
                place.X = -place.X;
            add(new CountedDisc("bombing", bombed.bombedCount), heart + place);
        }
        if (region.hasAnchorType(RegionAnchorType.LootingPillage))
            add(new IconDisc("looting"), heart + new Vector2(-24, -14));
        // Units that are being built are shown on the region itself only if it has no town. Otherwise there is an icon at the town.
        if (structureView == null && production is { isEmpty: false } built)
            add(new ProductionMark(built), at(RegionAnchorType.Production)).touchable = true;
    }

    /// <summary>The units that are being built in the region. Null if it does not belong to the player at the screen, because they are
    /// secret.</summary>
    public QV_UnitStack? production =>
        map.watcher?.contains(region) == true
            ? (region.anchorTypeFirstOccurence(RegionAnchorType.Production) as RegionAnchorProduction)?.unitsInProduction
            : null;

    Vector2 at(RegionAnchorType type) =>
        region.anchorTypeFirstOccurence(type) is { } slot
            ? position + Map.toChart(new(slot.regionPosition.X, slot.regionPosition.Y))
            : position;

    Node add(Node mark, Vector2 place, MapLayer? layer = null)
    {
        mark.position = place;
        mark.touchable = false;
        marks.Add((layer ?? map.towns).add(mark));
        return mark;
    }

    /// <summary>Updates the region when a battle in it has begun or ended. `state` is true when it has begun: the sign of the battle is
    /// then animated.</summary>
    public void showBattle(bool state)
    {
        updateAnchorsView();
        if (state && marks.Find(mark => mark is BattleMark) is { } mark)
            VisualEffects.land(mark);
    }
}
