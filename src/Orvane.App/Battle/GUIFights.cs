namespace Orvane.App;

/// <summary>Base class of the screens that list battles or sieges: the list is at the left edge, the chosen fight at the right edge, and
/// the map is visible between them.</summary>
abstract class GUIFights : GUIScene
{
    const float wide = 348,
        rim = 16,
        top = 76;

    readonly Label title = new() { font = Cuts.heading.sized(24) };
    readonly Label note = new() { font = Cuts.caption, color = Palette.secondary };
    readonly Node details = new() { stretch = Stretch.Both };
    RegionView? shown;

    protected GUIFights(GameScene game)
        : base(game) =>
        children.Add([
            new Column
            {
                width = wide,
                margin = new(rim, top, 0, 0),
                padding = 20,
                surface = GameTheme.panel,
                children =
                {
                    title,
                    note,
                    new Space(10),
                    new ScrollView(rows) { stretch = Stretch.Width, maxHeight = 500 },
                },
            },
            new Node
            {
                anchor = Anchor.topRight,
                width = wide,
                stretch = Stretch.Height,
                margin = new(0, top, rim, 92),
                padding = new(20, 16, 20, 16),
                surface = GameTheme.panel,
                children = { details },
            },
            next,
        ]);

    protected ChoiceGroup group { get; } = new();
    protected Column rows { get; } = new() { stretch = Stretch.Width, gap = 8 };
    protected NextPhaseButton next { get; } =
        new("")
        {
            anchor = Anchor.bottomRight,
            margin = rim,
            width = wide,
            activateOnReturnKey = true,
            allowAIAutoPass = true,
        };

    public override bool isPhaseScene => true;

    // The map stays bright and takes clicks, because it shows where the fights are and the player can choose one there.
    protected override bool hasDarkFilter => false;
    protected override bool locksMap => false;

    /// <summary>Whether the screen reports fights that are already over. The first fight is then shown at once, and the button ends the
    /// phase.</summary>
    protected virtual bool areOver => false;

    protected void tell(string title, string note) => (this.title.text, this.note.text) = (title, note);

    protected void show(QV_Region? region, Node about, bool movesMap = true)
    {
        shown?.setChosen(false);
        shown = game.map.regionViewFor(region);
        shown?.setChosen(true);
        if (movesMap && region != null)
            game.map.moveTo(region).unawaited();
        details.children.clear();
        details.add(about);
    }

    protected override void loaded()
    {
        base.loaded();
        // Otherwise the panels would always cover the regions at the left and right edge of the map.
        game.map.makeRoomBeside(this, true);
        game.map.onRegionClicked += chooseOnMap;
        game.map.onUnitStackClicked += chooseOnMap;
        game.map.onStructureClicked += chooseOnMap;
        if (!areOver)
            return;
        next.clicked = onNextPhase;
        next.ask(L.str("Siege_GoOn"), true, "next-phase");
        if (rows.hasChildren)
            rows.children[0].click();
    }

    protected override void closed()
    {
        game.map.onRegionClicked -= chooseOnMap;
        game.map.onUnitStackClicked -= chooseOnMap;
        game.map.onStructureClicked -= chooseOnMap;
        shown?.setChosen(false);
        game.map.makeRoomBeside(this, false);
        base.closed();
    }

    protected virtual void chooseOnMap(RegionView view) => choose(view.region);

    void chooseOnMap(RegionAnchorUnitView army) => choose(army.regionView.region);

    void chooseOnMap(QV_Structure town) => choose(sc.regions.withStructure(town));

    void choose(QV_Region? region)
    {
        if (rows.children.OfType<FightEntry>().FirstOrDefault(row => row.region == region) is { chosen: false } row)
            row.click();
    }
}

/// <summary>A row in the list of fights. It shows where the fight takes place, a note, and the counters or flags of both sides.</summary>
sealed class FightEntry : Choice
{
    static readonly Font names = new(19, FontWeight.Bold, FontWidth.Condensed);

    public FightEntry(QV_Region? region, ChoiceGroup group, string name, string note, Node first, Node second)
    {
        (this.region, this.group, this.name) = (region, group, name);
        minHeight = 76;
        padding = new(23, 0, 12, 0);
        gap = 9;
        children.Add([
            new Column
            {
                stretch = Stretch.Width,
                gap = 1,
                children =
                {
                    new Label(name) { font = names, overflow = Overflow.Cut },
                    new Label(note) { font = Cuts.caption, overflow = Overflow.Shrink },
                },
            },
            first,
            second,
        ]);
    }

    public QV_Region? region { get; }

    /// <summary>Called when Return is pressed on a row that is already chosen.</summary>
    public Action? confirmed { get; set; }

    protected override bool onKey(KeyPress press)
    {
        if (!chosen || confirmed == null || press is not { key: Keys.Enter, isPlain: true, repeated: false })
            return base.onKey(press);
        confirmed();
        return true;
    }
}
