namespace Orvane.App;

/// <summary>The map of the running war. It shows the model when it is told of a change, and hears what players do on it; it changes
/// nothing itself. Lay it below all else on the game's screen, `construct` it, and give its `audience` a seat at the table.</summary>
sealed partial class Map : Node
{
    readonly MapCanvas canvas = new() { usualZoom = 2 };

    // From below to above: an arrow may cross a name, which is still read.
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

    /// <summary>Words beside what happens. The game's screen lifts them above what lies over the map.</summary>
    internal Node notes { get; } = new() { stretch = Stretch.Both, touchable = false };

    /// <summary>Shows every event of the war that belongs on the map.</summary>
    public MapAudience audience { get; }

    internal Reach chosenReach { get; }

    /// <summary>Marches, shots and bombs are heard while they are seen.</summary>
    public WarSounds? sounds { get; set; }

    /// <summary>Once, when every region stands.</summary>
    public event Action? onMapLoaded;

    public bool isLoaded { get; private set; }

    public IReadOnlyList<RegionView?> regionViews => pRegionViews;

    public RegionView? regionViewFor(QV_Region? region) =>
        sc.regions[region] is >= 0 and var place && place < pRegionViews.Length ? pRegionViews[place] : null;

    internal IEnumerable<RegionView> views => pRegionViews.OfType<RegionView>();

    /// <summary>The planner is at work on the model: the map shows what it holds and asks nothing.</summary>
    internal bool mayRead => !sc.table.isThinking;

    protected override void arrangeContent(Rect room)
    {
        base.arrangeContent(room);
        fitToWindow();
    }

    protected override void appeared() => stage!.clock.eachFrame(eachFrame, this);

    protected override void vanished(StageRoot stage) => load?.tip.remove();
}
