namespace Orvane.App;

/// <summary>Shows one region on the map: its terrain, its owner and its name, the counters and the town in it, and marks such as those for
/// a move.</summary>
sealed partial class RegionView
{
    readonly Map map;
    readonly MapArea land;
    readonly Vector2[] plainOutline;
    Node? nameNode;
    bool hasStar;

    public RegionView(Map map, QV_Region region, Vector2[] plain, Vector2[] outline)
    {
        this.map = map;
        this.region = region;
        this.outline = outline;
        heart = position = Map.toChart(region.position);
        plainOutline = plain;
        isLand = region.domain != DomainType.Sea;
        bounds = Outline.around(outline);
        owner = region.nationSide;

        look = TerrainLooks.of(region.terrain);
        land = map.ground.add(
            new MapArea(outline)
            {
                fill = look.color,
                scatter = look.drawings,
                picture = ownPicture(),
                order = isLand ? GroundOrder.land : GroundOrder.sea,
                name = region.name,
                solid = true,
                tipContent = () => MapTips.of(this, map),
                tipDelay = 1.4f,
            }
        );
        showOwner();
    }

    public QV_Region region { get; }
    public string title => L.str(region.name);

    /// <summary>The middle of the region in map coordinates, in which y increases downwards.</summary>
    public Vector2 position { get; }
    public Vector2[] outline { get; }
    public Rect bounds { get; }
    public bool isLand { get; }
    public Terrain look { get; }

    /// <summary>The side to which the region belongs on the map. The rules may already have given it to another side, if that event has not
    /// been shown yet.</summary>
    public QV_NationSide? owner { get; private set; }

    /// <summary>The point in the region at which its roads and railways meet.</summary>
    public Vector2 hub => heart + new Vector2(0, structureView != null ? 13 : 2);

    public bool containsPoint(Vector2 point) => bounds.contains(point) && Outline.contains(outline, point);

    /// <summary>Updates the colours of the region if it now belongs to another side.</summary>
    public void updateOwner()
    {
        if (owner == region.nationSide)
        {
            if (isLand && hasStar != region.isStrategic)
                showOwner();
            return;
        }
        owner = region.nationSide;
        showOwner();
        foreach (var border in map.bordersOf(this))
            border.updateFrontier();
    }

    /// <summary>Shows or hides a strong colour for the side that holds the region. It is used for an overview of the whole map.</summary>
    public void showSideColor(bool state)
    {
        sideColorOn = state;
        tint();
        if (fogArea != null)
            fogArea.wash = fogWash;
    }

    public bool sideColorOn { get; private set; }

    void showOwner()
    {
        tint();
        nameNode?.remove();
        nameNode = isLand
            ? new RegionName(title, owner == null ? null : SideLooks.of(owner), hasStar = region.isStrategic)
            {
                regionView = this,
                solid = true,
                tipContent = land.tipContent,
                tipDelay = land.tipDelay,
            }
            : new Label(title)
            {
                font = Cuts.seaName,
                color = Palette.riverEdge,
                touchable = false,
            };
        map.names.add(nameNode);
        placeName();
    }

    /// <summary>Marks the region if aircraft can be sent there to protect it from enemy aircraft.</summary>
    public void showDefendable(bool state)
    {
        if (isDefendable == state)
            return;
        isDefendable = state;
        tint();
    }

    bool isDefendable;

    /// <summary>Updates the colour over the terrain: that of the side which holds the region, or a green one if aircraft can be sent there
    /// to protect it.</summary>
    internal void tint()
    {
        var wash =
            isDefendable && !map.chosenReach.isShown ? Palette.signal.faded(.38f)
            : owner is { } side && (isLand || sideColorOn) ? SideLooks.of(side).color.faded(sideColorOn ? .45f : .07f)
            : default;
        if (isLand)
        {
            land.wash = wash;
            return;
        }
        // The bright lines along a coast would cover the colour of the sea itself, so this colour lies above them.
        if (wash != default)
            seaWash ??= map.ground.add(new MapArea(outline) { order = GroundOrder.reach, touchable = false });
        if (seaWash == null)
            return;
        seaWash.wash = wash;
        seaWash.visible = wash != default;
    }

    MapArea? seaWash;

    // Returns the picture that the scenario has for the terrain of this region. Null if there is none.
    Picture? ownPicture()
    {
        if (map.sc.current is not { } scenario || map.stage == null)
            return null;
        foreach (string ending in (ReadOnlySpan<string>)[".png", ".jpg", ".jpeg"])
            if (scenario.pathToRegionsGraphx(region.name + ending) is { Length: > 0 } path && File.Exists(path))
                return map.stage.pictures.get(path);
        return null;
    }
}
