namespace Orvane.App;

/// <summary>The screen for a breakthrough: after a won attack the player chooses which units advance further at once, and into which
/// region.</summary>
sealed class GUIPhaseBreakthrough : GUIFights
{
    readonly UnitList unitsContainer = new(UnitForm.Small, columns: 2) { choice = UnitChoice.Several, stretch = Stretch.Both };
    RegionToBreakInto? question;
    TaskCompletionSource? decided;

    public GUIPhaseBreakthrough(GameScene game)
        : base(game)
    {
        unitsContainer.chosenChanged = chooseUnits;
        next.clicked = () => pushOn((group.chosen as FightEntry)?.region);
    }

    ZUN_PhaseBreakthrough phase => question!.phase;

    public override Task? ask(Question question) => question is RegionToBreakInto push ? choose(push) : null;

    async Task choose(RegionToBreakInto question)
    {
        if (stage == null)
            return;
        this.question = question;
        decided = new(TaskCreationOptions.RunContinuationsAsynchronously);
        unitsContainer.show(phase.winnerStack);
        foreach (var unit in phase.breakthroughStack)
            unitsContainer.choose(unit);
        update();
        if (phase.region is { } here)
            game.map.moveTo(here).unawaited();
        await decided.Task;
    }

    /// <summary>Passes the units that the player has chosen on to the phase, which may refuse some of them.</summary>
    void chooseUnits()
    {
        foreach (var unit in phase.winnerStack.toUnit())
        {
            bool isWanted = unitsContainer.chosen.contains(unit);
            if (isWanted && !phase.breakthroughStack.contains(unit))
                phase.addBreakthroughUnit(unit);
            else if (!isWanted && phase.breakthroughStack.contains(unit))
                phase.removeBreakthroughUnit(unit);
        }
        foreach (var entry in unitsContainer.all)
            entry.chosen = phase.breakthroughStack.contains(entry.units.unitInFront);
        update();
    }

    /// <summary>Updates the units and regions that the player can choose. The possible regions depend on the chosen units.</summary>
    void update()
    {
        foreach (var entry in unitsContainer.all)
        {
            entry.enabled = entry.chosen || phase.canBreakthrough(entry.units.unitInFront);
            entry.note =
                entry.enabled ? ""
                : entry.units.unitInFront is { pCanBreakthrough: true, isWeakened: true } ? L.str("Breakthrough_TooWeak")
                : L.str(
                    entry.units.unitInFront is { canAccompanyBreakthrough: true } ? "Breakthrough_CannotFollow" : "Breakthrough_CannotLead"
                );
        }
        var last = (group.chosen as FightEntry)?.region;
        rows.children.clear();
        foreach (var region in phase.validRegions)
            rows.add(entryOf(region, "Breakthrough_" + wordFor(region), StateIcons.of(phase.regionState(region)) ?? "move"));
        rows.add(entryOf(phase.region!, "Breakthrough_Stay", "defence"));
        tell(L.str("Phase_Breakthrough"), L.str("Breakthrough_Note"));
        foreach (var view in game.map.views)
            view.setSelectState(phase.validRegions.contains(view.region) ? phase.regionState(view.region) : RegionState.None);
        // The last row is chosen at first: the army stays where it is. So a player who presses Return without reading does not divide the
        // army.
        (rows.children.OfType<FightEntry>().FirstOrDefault(row => row.region == last) ?? rows.children[^1]).click();
    }

    // Returns the end of a text key. The text says what happens if the units advance into the region: a battle, a conquest, a march through
    // free or own land, or a lack of supply.
    string wordFor(QV_Region region) =>
        phase.wouldStarve(region, sc)
            ? "NoSupply"
            : phase.regionState(region) switch
            {
                RegionState.MoveSelectedPass when region.nationSide == sc.players.current?.nationSide => "Own",
                RegionState.MoveSelectedPass => "Free",
                RegionState.MoveSelectedBattle => "Battle",
                _ => "Take",
            };

    FightEntry entryOf(QV_Region region, string note, string icon) =>
        new(region, group, L.str(region.name), L.str(note), Icons.image(icon, 24), new Space(0))
        {
            clicked = () => show(region),
            confirmed = () => pushOn(region),
        };

    void show(QV_Region region)
    {
        show(
            region,
            new Column
            {
                stretch = Stretch.Both,
                gap = 12,
                children =
                {
                    new Column
                    {
                        stretch = Stretch.Width,
                        children =
                        {
                            new Label(L.str("Breakthrough_Who")) { font = Cuts.heading },
                            new Label(L.str("Breakthrough_WhoMay"))
                            {
                                font = Cuts.caption,
                                color = Palette.secondary,
                                wrap = true,
                            },
                        },
                    },
                    unitsContainer,
                },
            },
            movesMap: false
        );
        bool stays = region == phase.region || phase.breakthroughStack.isEmpty;
        next.ask(L.str(stays ? "Breakthrough_StayHere" : "Breakthrough_Go", L.str(region.name)), true, stays ? "defence" : "move");
    }

    protected override void chooseOnMap(RegionView view) => pushOn(view.region, game.map.groundUnderPointer);

    /// <summary>Sends the chosen units into the region.</summary>
    /// <param name="place">Where on the map the units are placed. Null: anywhere in the region.</param>
    void pushOn(QV_Region? region, Vector3? place = null)
    {
        if (question?.isAnswered == false && question.choose(region, place))
            decided?.TrySetResult();
    }

    protected override void closed()
    {
        game.map.clearRegionsState();
        decided?.TrySetResult();
        base.closed();
    }
}
