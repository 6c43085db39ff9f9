namespace Orvane.App;

/// <summary>The map of the running war. It shows events of the war and reports what the player does on it, but never changes the war
/// itself. To use it, add it to a screen, call `construct`, and pass the events of the war to `audience`.</summary>
sealed partial class Map : Node
{
    readonly MapCanvas canvas = new() { usualZoom = 2 };

    // The layers of the map. Each layer covers the ones before it, so the names remain readable where arrows cross them.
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
        viewer = () => sc.personHere;
        name = "map";
        stretch = Stretch.Both;
        surface = new Flat(Palette.table);
        canvas.children.Add([ground, overlay, hints, arrows, names, towns, crossings, counters, effects]);
        children.Add([canvas, notes]);
        audience = new MapAudience(this);
        chosenReach = new(this);
        camera.changed += lookAgainAtNames;
        camera.changed += placeNotes;
        listen();
    }

    internal ScenarioController sc { get; }

    /// <summary>Short texts about events, for example on a region in which units were lost. The screen of the war shows them in front of
    /// the panels that cover the map, also in front of the info window.</summary>
    internal Node notes { get; } =
        new()
        {
            stretch = Stretch.Both,
            touchable = false,
            order = 2,
        };

    /// <summary>Shows the events of the war on the map.</summary>
    public MapAudience audience { get; }

    internal Reach chosenReach { get; }

    /// <summary>Plays the sounds of marches, shots and bombs when the map shows these events.</summary>
    public WarSounds? sounds { get; set; }

    /// <summary>Raised once, when the whole map has been built.</summary>
    public event Action? onMapLoaded;

    public bool isLoaded { get; private set; }

    public IReadOnlyList<RegionView?> regionViews => pRegionViews;

    public RegionView? regionViewFor(QV_Region? region) =>
        sc.regions[region] is >= 0 and var place && place < pRegionViews.Length ? pRegionViews[place] : null;

    internal IEnumerable<RegionView> views => pRegionViews.OfType<RegionView>();

    /// <summary>Whether the map may read the state of the war now. That is not allowed while a computer player is planning on another
    /// thread, so the map then does not change.</summary>
    internal bool mayRead => !sc.table.isThinking;

    protected override void arrangeContent(Rect room)
    {
        base.arrangeContent(room);
        fitToWindow();
    }

    protected override void appeared() => stage!.clock.eachFrame(eachFrame, this);

    protected override void vanished(StageRoot stage) => load?.tip.remove();
}
