namespace Orvane.Rules.Tests.Turn;

public class TurnLoopTests
{
    readonly Chronicle chronicle = new();

    /// <summary>Each side has one region with a stack in it. The regions are in a row.</summary>
    ScenarioController war(params string[] sides)
    {
        var sc = Some.war(Some.passingTable(chronicle), sides);
        QV_Region? last = null;
        foreach (var side in sc.nationSides)
        {
            var region = Some.region(sc, side.name, side);
            region.nation = side.mainNation;
            region.setResources(2, 0);
            for (int i = 0; i < 8; i++)
                sc.units.add(Some.unit($"{side.name} {i}", side.mainNation));
            region.placeStack(sc.units.withSide(side)!);
            if (last != null)
                Some.connection(sc, last, region);
            last = region;
        }
        return sc;
    }

    async Task playUntil(ScenarioController sc, Func<PhaseEnded, bool> isLast)
    {
        var loop = new TurnLoop(sc);
        chronicle.whenShown = seen => loop.stopBeforeNext |= seen is PhaseEnded ended && isLast(ended);
        await loop.run();
    }

    IEnumerable<string> turnsEnded() =>
        chronicle.events.OfType<PhaseEnded>().Where(ended => ended.phase is ZUN_PhaseEndTurn).Select(ended => ended.player.name);

    [Fact]
    public async Task No_unit_is_lost_or_doubled_in_fifty_quiet_turns()
    {
        var sc = war("Red", "Blue", "Green");
        sc.current!.lastTurn = 100;
        List<string> faults = [];

        await playUntil(sc, ended =>
        {
            faults.AddRange(sc.checkPlaces());
            return sc.currentTurn == 51;
        });

        Assert.Empty(faults);
        Assert.Equal(150, turnsEnded().Count());
        Assert.All(sc.players, player => Assert.True(player.treasury >= 0));
    }

    [Theory]
    [InlineData(PlayerType.Human)]
    [InlineData(PlayerType.Computer)]
    public async Task No_unit_is_lost_or_doubled_in_fifty_turns_of_fighting(PlayerType type)
    {
        var commander = new RestlessCommander(() => GM.scenarioController);
        var sc = Some.newGame(7, new Table(chronicle, _ => commander), "MarrowLine");
        sc.current!.lastTurn = 100;
        foreach (var player in sc.players)
            player.playerType = type;
        List<string> faults = [];

        while (sc.currentTurn <= 50 && faults.Count == 0) // a war that is decided is played on
            await playUntil(sc, ended =>
            {
                faults.AddRange(sc.checkPlaces());
                faults.AddRange(
                    sc.players.Where(player => player.treasury < 0).Select(player => $"{player.name} owes gold after {ended.phase.name}")
                );
                return sc.currentTurn > 50 || faults.Count > 0;
            });

        Assert.Empty(faults);
    }

    [Fact]
    public async Task A_new_turn_begins_with_the_first_player_still_in_the_war()
    {
        var sc = war("Red", "Blue", "Green");
        sc.players.players[0].eliminate();
        sc.players.current = sc.players[1];

        await playUntil(sc, _ => sc.currentTurn == 3);

        Assert.Equal(["Blue", "Green", "Blue", "Green"], turnsEnded());
    }

    [Fact]
    public async Task Each_phase_is_over_before_the_next_one_begins()
    {
        var sc = war("Red");
        await playUntil(sc, ended => ended.phase is ZUN_PhaseEndTurn);

        QV_Phase? running = null;
        foreach (var seen in chronicle.events)
            switch (seen)
            {
                case PhaseBegan began:
                    Assert.Null(running);
                    running = began.phase;
                    break;
                case PhaseReady ready:
                    Assert.Same(running, ready.phase);
                    break;
                case PhaseEnded ended:
                    Assert.Same(running, ended.phase);
                    running = null;
                    break;
            }
        var played = chronicle.events.OfType<PhaseReady>().Select(ready => ready.phase.type).ToList();
        Assert.Equal((GamePhaseType.BeginTurn, GamePhaseType.EndTurn), (played[0], played[^1]));
        Assert.DoesNotContain(GamePhaseType.UnitDelivery, played);
    }

    [Fact]
    public async Task The_current_player_can_play_cards_before_a_phase_begins()
    {
        var (sc, seen) = Some.cardGame(question => question is CardToPlay window && window.choose(window.playableCards[0]));
        var card = Some.card(sc, sc.players[0]!, new MarkingEffect());
        var loop = new TurnLoop(sc);
        seen.whenShown = _ => loop.stopBeforeNext = true;
        await loop.run();
        Assert.True(card.isActive);
    }

    [Fact]
    public async Task The_war_is_decided_even_if_the_last_player_in_the_turn_was_defeated()
    {
        var sc = war("Red", "Blue", "Green");
        sc.players.players[2].eliminate();
        sc.current!.lastTurn = 2;
        sc.current.addDefaultVictoryConditions(sc);

        await new TurnLoop(sc).run();

        Assert.NotEqual(GameOutcomeType.None, sc.current.outcomeType);
        Assert.Single(chronicle.events.OfType<WarDecided>());
    }

    [Fact]
    public async Task Land_and_surviving_units_bring_victory_points_at_the_end_of_the_war()
    {
        var sc = war("Red", "Blue");
        sc.current!.lastTurn = 2;
        // Red holds the region, so it gets its own points, but not those that Blue would get for it.
        sc.regions[0]!.endGameResourcesTension =
        [
            new(SideResourcesTensionType.Region, sc.nationSides[0], 0, 5, 0),
            new(SideResourcesTensionType.Region, sc.nationSides[1], 0, 9, 0),
        ];
        var survivor = Some.unit(nation: sc.nationSides[0]![0]);
        survivor.onSurvivalVPGain = 2;
        Some.army(sc, sc.regions[0]!, survivor);
        sc.current.addDefaultVictoryConditions(sc);

        await new TurnLoop(sc).run();

        Assert.Equal((GameOutcomeType.Won, 5 + 2), (sc.current.outcomeType, sc.players[0]!.victoryPoints));
    }

    [Fact]
    public async Task An_undecided_tutorial_ends_with_its_last_turn()
    {
        var sc = war("Red", "Blue");
        (sc.current!.lastTurn, sc.current.tutorial) = (2, true);

        await new TurnLoop(sc).run();

        Assert.Equal((3, GameOutcomeType.None), (sc.currentTurn, sc.current.outcomeType));
        Assert.Equal(["Red", "Blue", "Red", "Blue"], turnsEnded());
    }

    [Fact]
    public async Task A_decided_war_can_be_continued_until_its_last_turn()
    {
        var sc = war("Red", "Blue");
        sc.current!.lastTurn = 3;
        sc.current.outcomeType = GameOutcomeType.Won;

        await new TurnLoop(sc).run();
        Assert.Equal(["Red", "Blue", "Red", "Blue", "Red", "Blue"], turnsEnded());

        await new TurnLoop(sc).run();
        Assert.Equal(6, turnsEnded().Count());
    }

    [Theory]
    [InlineData(4, "Blue", 0)]
    [InlineData(5, "Red", 0)] // Red plays before the owner of the card
    [InlineData(5, "Blue", 3)]
    [InlineData(5, "Green", 3)]
    [InlineData(6, "Red", 3)]
    [InlineData(5, "Blue", 0, 1)] // the effect has begun to act only in this turn
    [InlineData(6, "Blue", 3, 1)]
    public void A_lasting_card_gives_points_once_a_turn_from_its_owners_next_turn(int turn, string name, int points, int delay = 0)
    {
        var sc = war("Red", "Blue", "Green");
        var player = sc.players.with(name)!;
        var effect = new VPChangeEffect
        {
            delay = delay,
            type = CardEffectType.CE_VPChange,
            targetSide = player.nationSide,
            duration = new(CardEffectDurationType.Permanent),
            valueChange = new() { type = CardEffectValueChangeType.Add, value = 3 },
        };
        var card = Some.card(sc, sc.players.with("Blue")!, effect);
        card.updatePlayableState(sc, null, GamePhaseType.Income, true);
        card.initForPlay(true, 4, 1, GamePhaseType.Income, sc.players.with("Blue"));
        effect.apply(sc, null);
        player.nationSide!.victoryPoints = 0; // removes the points that the card gave when it was played

        (sc.current!.currentTurn, sc.players.current) = (turn, player);
        sc.phases.the<ZUN_PhaseEndTurn>().initialize(sc);
        Assert.Equal(points, player.victoryPoints);
    }

    [Fact]
    public void After_a_turn_units_can_move_again_and_wounded_leaders_recover_later()
    {
        var sc = war("Red", "Blue");
        QV_Unit infantry = Some.unit(nation: sc.nationSides[0]![0]),
            captain = Some.leader(nation: sc.nationSides[0]![0]);
        Some.army(sc, sc.regions[0]!, infantry, captain);
        infantry.emptyMove();
        captain.setSteps(1);
        captain.addModificator(Some.modificator(ModificatorEffectType.JustWounded));
        var (end, cards) = (sc.phases.the<ZUN_PhaseEndTurn>(), sc.phases.the<ZUN_PhasePurchaseCards>());
        cards.cardsToBuy = 1; // Red has bought a card, but its phase was skipped

        end.endExecute(sc);
        Assert.Equal((3, 1, 0), (infantry.moveRange(true), captain.stepsCurrent, cards.cardsToBuy));
        end.endExecute(sc); // the turn of Blue
        end.endExecute(sc);
        Assert.Equal(2, captain.stepsCurrent);
    }

    [Fact]
    public async Task A_failing_planner_does_not_stop_the_turn()
    {
        var sc = war("Red", "Blue");
        var planning = new ZUN_PhaseAIComputation();
        await planning.plan(sc, _ => throw new InvalidOperationException("lost the map"));
        Assert.Equal([typeof(PlanningBegan), typeof(PlanningEnded)], chronicle.events.Select(seen => seen.GetType()));
        Assert.False(sc.table.isThinking);
    }
}
