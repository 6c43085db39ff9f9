namespace Orvane.App;

/// <summary>One region on the map: its ground, its owner, its name, its state while a move is planned, and everything in it.</summary>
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

    /// <summary>On the map, where y points down.</summary>
    public Vector2 position { get; }
    public Vector2[] outline { get; }
    public Rect bounds { get; }
    public bool isLand { get; }
    public Terrain look { get; }

    /// <summary>The owner that the map shows. The model may already have a new one.</summary>
    public QV_NationSide? owner { get; private set; }

    /// <summary>Where the roads of the region meet.</summary>
    public Vector2 hub => heart + new Vector2(0, structureView != null ? 13 : 2);

    public bool containsPoint(Vector2 point) => bounds.contains(point) && Outline.contains(outline, point);

    /// <summary>Shows the new owner if the region has changed hands.</summary>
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

    /// <summary>Shows more of the owner's colour than usual, for an overview of who owns what.</summary>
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
            : new Label(title) { font = Cuts.seaName, color = Palette.riverEdge };
        nameNode.touchable = false;
        map.names.add(nameNode);
        placeName();
    }

    /// <summary>Shows whether aircraft on patrol may take up position here.</summary>
    public void showDefendable(bool state)
    {
        if (isDefendable == state)
            return;
        isDefendable = state;
        tint();
    }

    bool isDefendable;

    /// <summary>Colours the ground. While a stack is selected, the ground shows only what that stack can do.</summary>
    internal void tint() =>
        land.wash =
            isDefendable && !map.chosenReach.isShown ? Palette.signal.faded(.38f)
            : owner is { } side && (isLand || sideColorOn) ? SideLooks.of(side).color.faded(sideColorOn ? .45f : .07f)
            : default;

    // A scenario may include a picture for each region.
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
