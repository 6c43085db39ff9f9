namespace Orvane.App;

/// <summary>The map of the running war. Shows what events report, and raises events when players use it, but changes
/// nothing in the war itself. To use it, add it below everything else on the game's screen, call `construct`, and pass
/// the war's events to `audience`.</summary>
sealed partial class Map : Node
{
    readonly MapCanvas canvas = new() { usualZoom = 2 };

    // The layers from bottom to top. Arrows are below names, so that the names stay readable.
    internal readonly MapGround ground = new() { lineGrowth = .5f },
        overlay = new() { lineGrowth = .5f };
    internal readonly MapLayer hints = new() { growth = .4f },
        arrows = new() { lineGrowth = .4f },
        names = new() { growth = .5f },
        towns = new() { growth = .55f };
    internal readonly MapLayer crossings = new() { growth = .4f },
        counters = new() { growth = .57f },
        effects = new() { growth = .57f };

    RegionView?[] pRegionViews = [];

    public Map(ScenarioController sc)
    {
        this.sc = sc;
        name = "map";
        stretch = Stretch.Both;
        surface = new Flat(Palette.table);
        canvas.children.Add([ground, overlay, hints, arrows, names, towns, crossings, counters, effects]);
        children.Add([canvas, notes]);
        audience = new MapAudience(this);
        chosenReach = new(this);
        camera.changed += lookAgainAtNames;
        listen();
    }

    internal ScenarioController sc { get; }

    /// <summary>Short texts next to events. The game's screen moves this node above the panels that cover the map.</summary>
    internal Node notes { get; } = new() { stretch = Stretch.Both, touchable = false };

    /// <summary>Shows the events of the war on the map.</summary>
    public MapAudience audience { get; }

    internal Reach chosenReach { get; }

    /// <summary>Plays marches, shots and bombs at the moment when the map shows them.</summary>
    public WarSounds? sounds { get; set; }

    /// <summary>Raised once, when all regions are built.</summary>
    public event Action? onMapLoaded;

    public bool isLoaded { get; private set; }

    public IReadOnlyList<RegionView?> regionViews => pRegionViews;

    public RegionView? regionViewFor(QV_Region? region) =>
        sc.regions[region] is >= 0 and var place && place < pRegionViews.Length ? pRegionViews[place] : null;

    internal IEnumerable<RegionView> views => pRegionViews.OfType<RegionView>();

    /// <summary>Whether the map may read the model. A computer player that is planning on another thread
    /// needs it for itself, and the map then keeps showing what it has.</summary>
    internal bool mayRead => !sc.table.isThinking;

    protected override void arrangeContent(Rect room)
    {
        base.arrangeContent(room);
        fitToWindow();
    }

    protected override void appeared() => stage!.clock.eachFrame(eachFrame, this);

    protected override void vanished(StageRoot stage) => load?.tip.remove();
}
