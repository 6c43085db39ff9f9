using System.Text.RegularExpressions;
using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class BattleScreenTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// <summary>Twelve units against twelve, played only with keys or only with the mouse.</summary>
    [Theory]
    [InlineData(true, 45), InlineData(false, 90)]
    public void A_large_land_battle_ends_within_the_time_limit(bool byKeys, float longest)
    {
        using var play = new PlayedProgram(hand);
        play.attackMarrowford(each: 12);
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        hand.run(.5f);
        Assert.Contains(hand.all<Label>(), label => label.text.EndsWith(L.str("HUD_Next", L.str("Phase_Battle"))));
        play.press(byKeys ? Keys.Enter : null, hand.all<NextPhaseButton>().First(next => next.text.EndsWith("Marrowford")));
        hand.runUntil(() => hand.stage.screens.top is GUIBattle);
        var screen = (GUIBattle)hand.stage.screens.top!;
        var (battle, log) = (((ZUN_PhaseBattle)play.sc.phases.current).battleCtlr!, hand.find<GUIBattleLogViewer>());
        Assert.Equal(
            (12, 12),
            (battle.attacker.units.countFor(UnitCategoryType.Combat), battle.defender.units.countFor(UnitCategoryType.Combat))
        );

        double waited = 0;
        while (screen.isOpen)
        {
            double before = hand.stage.seconds;
            hand.run(.1f);
            bool isAsked = true;
            if (hand.all<BattleUnitView>(view => view.offered != null).FirstOrDefault() is { } offered)
                play.press(byKeys ? Keys.Enter : null, offered);
            else if (byKeys && play.canPress("Battle_RollAll"))
                hand.tap(Keys.A);
            else if (hand.all<Button>(button => button is { shortcut: Keys.Enter, isEnabled: true }).FirstOrDefault() is { } main)
                play.press(byKeys ? Keys.Enter : null, main);
            else
                isAsked = false;
            if (!isAsked)
                waited += hand.stage.seconds - before;
            Assert.InRange(waited, 0, longest);
        }

        var record = play.sc.statistics.statisticBattleLast(play.sc.currentTurn, play.sc.players.current)!;
        string[] lines = [.. log.texts];
        Assert.Equal(
            record.deathCountAttacker + record.deathCountDefender,
            lines.Count(line => line.Contains(L.str("General_Killed")) || line.Contains(L.str("General_Eliminated")))
        );
        Assert.Equal(record.dices!.Count, log.diceCount);
        var winner = new BattleAccount(record, record.winner);
        var loser = new BattleAccount(record, battle.otherSide(record.winner));
        Assert.Contains(GUIBattleSummary.pointsOf(winner.side, winner.points, loser.side, loser.points), lines);
    }

    /// <summary>Both players are at this screen, or only the defender in a computer's turn. Each human player must be asked for his own
    /// choices, and the battle must end.</summary>
    [Theory]
    [InlineData("Velmar", "Sorrin"), InlineData("Sorrin")]
    public void Each_human_player_in_a_battle_makes_his_own_choices(params string[] people)
    {
        using var play = new PlayedProgram(hand);
        play.attackMarrowford(each: 12);
        foreach (var player in play.sc.players)
            player.playerType = people.Contains(player.name) ? PlayerType.Human : PlayerType.Computer;

        HashSet<BattleRole> chose = [];
        hand.runUntil(
            () =>
            {
                if (hand.all<BattleUnitView>(view => view.offered != null).FirstOrDefault() is { } offered)
                {
                    chose.Add(offered.role);
                    hand.click(offered);
                }
                else
                    play.dismiss();
                return play.sc.statistics.statisticBattleLast(play.sc.currentTurn, play.sc.players.current) != null;
            },
            600,
            "the battle is over"
        );
        Assert.Equal(people.Select(name => name == "Velmar" ? BattleRole.Attacker : BattleRole.Defender).ToHashSet(), chose);
    }

    /// <summary>Many players choose their losses quickly, and do not wait until the last one has been shown. A double click must still
    /// choose a unit only once. If a frame takes long, several clicks come before the next one.</summary>
    [Theory, InlineData(.1f), InlineData(0)]
    public void Several_losses_can_be_chosen_quickly(float apart)
    {
        using var play = new PlayedProgram(hand);
        play.attackMarrowford(each: 12);
        play.fightUntil(byKeys: true, () => hand.all<Label>().Any(label => label.text == L.str("Battle_ChooseHit", "Velmar", 3)));
        BattleUnitView[] offered = [.. hand.all<BattleUnitView>(view => view.offered != null)];
        var before = offered.Select(view => view.unit.stepsCurrent).ToList();
        foreach (int clicked in (int[])[0, 0, 1])
        {
            hand.stage.pointer.moveTo(offered[clicked].windowCenter);
            hand.stage.pointer.press();
            hand.stage.pointer.release();
            if (apart > 0)
                hand.run(apart);
        }
        hand.run(.1f);
        hand.runUntil(() => offered.Any(view => view.offered != null), 5);
        Assert.Equal([1, 1], offered.Take(2).Select((view, i) => before[i] - view.unit.stepsCurrent));
        Assert.Equal(before.Skip(2), offered.Skip(2).Select(view => view.unit.stepsCurrent));
    }

    /// <summary>Attacks the fleet in the Ide Strait, and plays until the list of battles is open.</summary>
    void attackAtSea(PlayedProgram play)
    {
        play.attack("Ambry Gulf", "Ide Strait", GamePhaseType.NavalMovement);
        play.playUntil(GamePhaseType.AerialMovement);
        hand.click(play.scene.hud.nextPhaseButton);
        hand.runUntil(() =>
        {
            if (hand.stage.screens.top is GUIMessageBox)
                play.dismiss();
            return hand.stage.screens.top is GUIFightList;
        });
    }

    /// <summary>The general travels with a fleet of Dask that has lost its admiral. An airship aboard will join the battle.</summary>
    [Fact]
    public void No_screen_shows_a_general_as_leader_of_a_fleet()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.NavalMovement);
        var (sc, strait) = (play.sc, play.region("Ide Strait"));
        var fleet = strait.unitsEnemy(sc.players.current!.nationSide, false);
        var airship = sc.units.First(unit => unit.hasMoveDomain(DomainType.Air) && unit.canFightInDomain(DomainType.Sea));
        using (hand.stage.loop.hold())
        {
            sc.units.killUnit(fleet.leader(), UnitDamageCause.Card, Guid.Empty);
            sc.removeDeadUnits();
            var general = sc.units.First(unit => unit.name == "General Quist");
            new MovementManager(sc) { forceMove = true }.move(new QV_UnitStack(general), [strait], strait.unitsAnchors()[0].toStack);
            var carrier = fleet.toUnit().First(unit => unit.isCombat);
            (carrier.isAircraftCarrier, carrier.transportCapacity) = (true, 99);
            carrier.addTransportableDomain(DomainType.Air);
            airship.addTransportableInDomain(DomainType.Sea);
            airship.poolStatus = UnitStatusType.On_Map;
            Assert.True(sc.place(new QV_UnitStack(airship), carrier).isEmpty);
            sc.table.show();
        }
        attackAtSea(play);
        hand.run(1);
        string shown = hand.find<Label>(label => label.text == L.str("Fights_Defends", "Dask"))
            .parent!.children.OfType<Label>()
            .Last()
            .text;
        // Only the battle itself may show who is aboard an enemy's ship, not the list of battles.
        var tips = hand.all<Node>(node => node.tipContent != null && node.parent is UnitRanks).Select(node => node.tipContent!()!);
        Assert.DoesNotContain(tips.SelectMany(tip => tip.children.OfType<Label>()), label =>
            label.text.Contains("Quist") || label.text.Contains(airship.name)
        );
        play.fightUntil(byKeys: true, () => hand.stage.screens.top is GUIBattle);
        var battle = ((ZUN_PhaseBattle)sc.phases.current).battleCtlr!;
        Assert.Contains(battle.defender.units.transportedUnits(), unit => unit.name == "General Quist");
        Assert.Contains(airship, battle.defender.units);
        Assert.Equal(("No leader", "No leader"), (shown, L.str(battle.defender.leader!.name)));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_fleet_with_the_better_position_chooses_the_range(bool byKeys)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.NavalMovement);
        play.sc.players.current!.nationSide!.mainNation!.navalManeuverModifier = 20;
        attackAtSea(play);
        play.fightUntil(byKeys, () => play.canPress("Battle_Range_Long"));
        // The log shows each fleet's sum with all its parts: "Velmar 25 (die 4 · Captain Rede +1 · seamanship +20)".
        var sums = hand.find<GUIBattleLogViewer>()
            .texts.Where(line => line.Contains(" ("))
            .Select(line => Regex.Matches(line, @"−?\d+").Select(number => int.Parse(number.Value.Replace('−', '-'))).ToList())
            .ToList();
        Assert.Equal(2, sums.Count);
        Assert.All(sums, sum => Assert.Equal(sum[0], sum.Skip(1).Sum()));
        // Players click "All at once" from habit, and press its key. Neither may choose a range that weakens their fleet.
        var away = hand.button(L.str("Battle_Range_Long"));
        float lowerEdge = away.windowPoint(away.size).Y;
        hand.tap(Keys.A);
        hand.run(1);
        Assert.True(play.canPress("Battle_Range_Long"));
        if (byKeys)
        {
            hand.runUntil(() =>
            {
                if (hand.stage.keyboard.focus != away)
                    hand.tap(Keys.Right);
                return hand.stage.keyboard.focus == away;
            });
            hand.tap(Keys.Enter);
        }
        else
            hand.click(away);
        play.fightUntil(byKeys, () => play.canPress("Battle_RollAll"));
        Assert.True(lowerEdge <= hand.button(L.str("Battle_RollAll")).windowPoint(Vector2.Zero).Y);
        var battle = ((ZUN_PhaseBattle)play.sc.phases.current).battleCtlr!;
        Assert.All(new[] { battle.attacker, battle.defender }, side =>
            Assert.Contains(side.modifiers!.list, one => one.valueAsInt() == SharedData.combatNavalLongRangeModificatorValue)
        );
        play.fightUntil(byKeys, () => hand.stage.screens.top is GUIBattleDetails);
    }

    [Fact]
    public void A_click_on_an_army_or_a_town_chooses_the_battle_there()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var war = new OpenWar(hand, play.scene);
        hand.run(3);
        war.march(war.region("Sallowfield").unitViews[0], "Iskerry");
        play.attack("Brask", "Marrowford");
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        hand.run(1);
        var (first, second) = (war.region("Marrowford"), war.region("Iskerry"));
        foreach (
            var (clicked, battle) in new (Node, RegionView)[]
            {
                (second.unitViews[0], second),
                (first.unitViews[0], first),
                (second.structureView!, second),
            }
        )
        {
            hand.click(clicked);
            hand.run(1);
            Assert.Equal(battle.region, hand.find<FightEntry>(row => row.chosen).region);
        }
    }

    [Fact]
    public void The_map_shows_a_battle_at_its_outer_edge_between_the_panels()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var war = new OpenWar(hand, play.scene);
        play.sc.place(new(war.region("Iskerry").unitViews[0].units), play.region("Farrow").firstFreeAnchorUnit()!);
        war.map.updateRegionsAnchors();
        hand.play(() => war.map.moveTo(play.region("Farrow")));
        play.attack("Tarnwater", "Farrow");
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        hand.run(1);
        foreach (var army in war.region("Farrow").unitViews)
        {
            hand.point(army);
            Assert.Equal(army, hand.stage.pointer.top);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_breakthrough_can_be_ordered_by_keys_or_on_the_map(bool byKeys)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.gather("Brask", 12);
        var side = play.sc.players.current!.nationSide!;
        side.canBreakthrough = true;
        foreach (var unit in play.region("Brask").unitsAllied(side, false))
            unit.pCanBreakthrough = true;
        foreach (var unit in play.region("Marrowford").unitsEnemy(side, false).toUnit().Skip(4))
            play.sc.units.killUnit(unit, UnitDamageCause.Card, Guid.Empty);
        play.sc.removeDeadUnits();
        play.attack("Brask", "Marrowford");
        play.fightUntil(true, () => hand.stage.screens.top is GUIPhaseBreakthrough);
        hand.run(1);
        var goal = play.region("Tollen");
        int before = goal.unitsAllied(side, false).count;
        Vector2? clicked = null;
        if (byKeys)
        {
            hand.runUntil(() =>
            {
                hand.tap(Keys.Tab);
                return hand.stage.keyboard.focus is FightEntry { region.name: "Tollen" };
            });
            hand.tap(Keys.Enter);
            hand.tap(Keys.Enter);
        }
        else
            clicked = new OpenWar(hand, play.scene).clickFields(goal.name);
        hand.run(2);
        Assert.True(goal.unitsAllied(side, false).count > before);
        if (clicked is { } place)
            Assert.Contains(goal.anchorUnitsAllied(side), slot => Vector3.Distance(slot.mapPosition, Map.groundAt(place)) < 1);
    }

    /// <summary>A nation without a player can be attacked too: its units fight, and its walls fall or hold.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_side_without_a_player_can_be_fought(bool isSiege)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        if (isSiege)
            play.clearField("Marrowford");
        play.attack("Brask", "Marrowford");
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        var players = play.sc.players.Where(player => player.name != "Sorrin").ToList();
        var now = play.sc.players.current;
        play.sc.players.reset();
        players.ForEach(play.sc.players.addPlayer);
        play.sc.players.current = now;
        play.fightUntil(byKeys: false, () => hand.stage.screens.top is GUIBattleDetails or GUISiegeDetails);
    }

    [Fact]
    public void The_battle_report_shows_that_a_leader_was_killed()
    {
        QV_Unit leader = new();
        leader.setSteps(1);
        var account = new BattleAccount(new() { leaderAtk = leader, killedUnits = new(leader) }, BattleRole.Attacker);
        Assert.True(account.hasLostLeader);
    }

    /// <summary>The fate of Captain Rede is fixed by two dice after the battle: the first one hits him, the second one decides.</summary>
    [Theory]
    [InlineData(6, "Leader wounded", "Captain Rede is wounded")]
    [InlineData(7, "Leader killed", "Captain Rede has fallen")]
    public void The_reports_of_a_battle_tell_what_happened_to_a_leader(int die, string line, string fate)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.NavalMovement);
        play.scene.listeners.Add(new DiceForLeaders(9, die));
        attackAtSea(play);
        play.fightUntil(byKeys: false, () => hand.stage.screens.top is GUIBattleDetails);
        hand.run(1);
        hand.click(hand.find<FightEntry>(entry => entry.region?.name == "Ide Strait"));
        hand.run(1);

        string[] report = [.. hand.find<BattleReport>().all<Label>().Select(label => label.text)];
        Assert.Contains(line, report);
        Assert.Equal(line == "Leader wounded", report.Contains(L.str("Battle_Details_Leader_Wounded_Desc")));
        hand.click(hand.button(L.str("Fights_WholeBattle")));
        hand.run(1);
        Assert.Contains(hand.stage.screens.top!.all<Label>(), label => label.text == fate);
    }

    /// <summary>Fixes the dice that decide the fate of the leaders after a battle.</summary>
    sealed class DiceForLeaders(params int[] dice) : IWarListener
    {
        public Task show(IReadOnlyList<GameEvent> happened)
        {
            foreach (var began in happened.OfType<BattleStepBegan>().Where(began => began.step == BattlePhaseType.LeaderLoss))
            {
                began.battle.addModificator(
                    new(
                        ModificatorEffectType.BattleForceDices,
                        ModificatorType.Alteration,
                        ModificatorDurationType.NextPhase,
                        "",
                        0,
                        isInternal: true
                    )
                    {
                        strings = [.. dice.Select(die => $"{die}")],
                    }
                );
                began.battle.updateForcedDices();
            }
            return Task.CompletedTask;
        }
    }

    /// <summary>Units of two enemy sides may have defended the region together. Their losses are counted together.</summary>
    [Fact]
    public void The_battle_summary_shows_the_units_of_a_third_side()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        QV_UnitStack engaged = new();
        foreach (var side in play.sc.nationSides.Take(3))
            engaged.addUnit(play.sc.units.First(unit => unit is { isCombat: true, stepsMax: 4 } && side.contains(unit.nation)));
        StatisticBattle record = new()
        {
            region = play.region("Marrowford"),
            attacker = play.sc.nationSides[0],
            defender = play.sc.nationSides[1],
            engagedUnits = engaged,
            engagedUnitsInitialSteps = [4, 2, 2],
            engagedUnitsFinalSteps = [2, 2, 1],
        };
        hand.play(() =>
        {
            play.scene.open(new GUIBattleSummary(play.scene, record));
            return Task.CompletedTask;
        });
        hand.run(1);
        Assert.Equal(
            engaged.Select(unit => unit.id),
            hand.all<UnitFace>(face => face.form == UnitForm.Battle).Select(face => face.units[0]!.id)
        );
        // A unit that was already weak before the battle is drawn as weak, but only the strength points that it lost in this battle are
        // shown as lost.
        float[] wide = [.. hand.all<StepPips>().Select(steps => steps.size.X)];
        Assert.Equal([true, false, false], wide.Select(one => one == wide.Max()));
        Assert.All(hand.all<UnitFace>(face => face.form == UnitForm.Battle), face => Assert.True(face.units[0]!.isAltered));
    }

    [Fact]
    public void Players_who_choose_their_cards_see_the_strengths_of_the_first_round()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.attack("Brask", "Marrowford");
        play.fightUntil(byKeys: false, () => play.canPress("CardsGUI_PlayNoCard"));
        string[] told = figures();
        Assert.Contains("Great river", told);

        // A card may cost units steps before the first round. The player then chooses the next unit.
        var screen = hand.find<GUIBattle>();
        var struck = hand.find<BattleUnitView>(view => view.role == BattleRole.Defender).unit;
        var battle = ((ZUN_PhaseBattle)play.sc.phases.current!).battleCtlr!;
        hand.play(() => screen.show([new LossTaken(battle, struck, BattleRole.Defender, struck, struck.stepsCurrent)]));
        foreach (var view in hand.all<BattleUnitView>())
            view.offered = _ => { };
        Assert.Equal(told, figures());
        foreach (var view in hand.all<BattleUnitView>())
            view.offered = null;

        // The info window is updated after every card.
        var info = play.scene.hud.info;
        hand.click(hand.find<BattleUnitView>(view => view.role == BattleRole.Defender), PointerButton.Right);
        string[] page = textsOf(info);
        info.update();
        Assert.Equal(page, textsOf(info));
        info.close();

        play.fightUntil(byKeys: false, () => play.canPress("Battle_RollAll"));
        Assert.Equal(told, figures());

        string[] figures() => textsOf([.. hand.all<GUIBattleHUDPlayer>(), .. hand.all<BattleUnitView>()]);

        static string[] textsOf(params Node[] parts) =>
            [.. parts.SelectMany(part => part.all<Label>()).Where(label => label.isSeen).Select(label => label.text)];
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Return_closes_the_cards_of_a_battle_but_not_its_report(bool byKeys)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var player = play.sc.players.current!;
        GUIBattleSummary report = new(play.scene, new() { attacker = player.nationSide, playedCards = [player.deck.First()] });
        hand.play(() =>
        {
            play.scene.open(report);
            return Task.CompletedTask;
        });
        hand.run(1);
        var cards = report.all<Button>().First(button => button.text == "1");
        if (byKeys)
            hand.stage.keyboard.focusOn(cards, show: true);
        play.press(byKeys ? Keys.Enter : null, cards);
        hand.run(1);
        Assert.Single(report.all<CardFace>(), face => face.isSeen);
        hand.tap(Keys.Enter);
        hand.run(1);
        Assert.DoesNotContain(report.all<CardFace>(), face => face.isSeen);
        Assert.True(report.isOpen);
    }

    /// <summary>In the record a die of 0 means that no die was rolled.</summary>
    [Theory]
    [InlineData(true, 3, 4, "<color=green>3</color> / 4", "The die shows 3, and 4 was the limit.")]
    [InlineData(false, 5, 4, "<color=red>5</color> / 4", "The die shows 5, and 4 was the limit.")]
    [InlineData(true, 0, 0, "<color=green>0</color> / 0", "The die shows 0, and 0 was the limit.")]
    [InlineData(true, 0, 9, "– / 9", "It could not hold out any longer.")]
    [InlineData(false, 0, -1, "– / −1", "No roll can take these walls.")]
    [InlineData(false, 0, 4, "– / 4", "A card decided it.")]
    public void A_siege_report_shows_a_die_only_if_it_was_rolled(bool isSuccess, int die, int limit, string shown, string reason)
    {
        StatisticSiege siege = new()
        {
            isSuccess = isSuccess,
            diceResult = die,
            defenseValue = limit,
        };
        Assert.Equal((shown, reason), (GUISiegeDetails.dieOf(siege), GUISiegeDetails.reasonOf(siege)));
    }

    [Fact]
    public void The_points_of_a_siege_are_the_sum_of_its_parts()
    {
        var lines = GUISiegeDetails.gainsOf(
            new()
            {
                isSuccess = true,
                victoryPointWinner = 3,
                victoryPointLoser = -2,
                atkResourcesTensionChanges = new(SideResourcesTensionType.Structure, null, 0, 4, 0),
            }
        );
        Assert.Equal(["+7", "+3", "+4"], lines.children.Select(line => line.children.OfType<Label>().First().text));
    }

    [Theory]
    [InlineData(BattleType.AerialAAInterception, 0, false)]
    [InlineData(BattleType.AerialAAInterception, 1, true)]
    [InlineData(BattleType.Ground, 0, true)]
    public void Guns_that_hit_no_aircraft_are_not_shown_as_the_winner(BattleType type, int panics, bool hasWon)
    {
        var battle = new StatisticBattle
        {
            battleType = type,
            attacker = new() { id = Guid.Parse("00000000-0000-0000-0000-000000000001") },
            defender = new() { id = Guid.Parse("00000000-0000-0000-0000-000000000002") },
            winner = BattleRole.Defender,
            panicCountAttacker = panics,
        };
        Assert.Equal(
            (false, hasWon),
            (new BattleAccount(battle, BattleRole.Attacker).isWinner, new BattleAccount(battle, BattleRole.Defender).isWinner)
        );
    }

    [Fact]
    public void The_log_shows_no_title_twice_in_a_row()
    {
        var log = hand
            .stage.screens.push(new Screen { children = { new GUIBattleLogViewer() } })
            .children.OfType<GUIBattleLogViewer>()
            .Single();
        log.logPhase("Cards");
        log.logPhase("Round 1");
        log.log("A hit");
        Assert.Equal(["Round 1", "A hit"], seen());
        log.logPhase("Panic");
        log.log("A panic");
        Assert.Equal(["Panic", "Round 1", "A hit", "Panic", "A panic"], seen());

        IEnumerable<string> seen() => hand.all<Label>(label => label.isSeen && label.isInside(log)).Select(label => label.text);
    }

    [Fact]
    public void The_log_ends_with_whole_lines_when_it_becomes_narrower()
    {
        var log = new GUIBattleLogViewer();
        hand.stage.screens.push(new Screen { children = { log } });
        for (int line = 1; line <= 20; line++)
            log.log($"Line {line}, which is too long for a narrow log");
        hand.run();
        log.width = 280;
        hand.run(.1f);
        var page = span(hand.find<ScrollView>());
        var lines = hand.all<Label>(label => label.text.StartsWith("Line")).Select(span).ToList();
        Assert.True(lines[^1].bottom <= page.bottom);
        Assert.DoesNotContain(lines, line => line.top < page.top - 1 && line.bottom > page.top + 1);

        static (float top, float bottom) span(Node node) => (node.windowPoint(default).Y, node.windowPoint(node.size).Y);
    }

    [Fact]
    public void A_click_on_the_die_throws_it()
    {
        using var play = new PlayedProgram(hand);
        watch(play);
        hand.click(hand.find<DiceButton>());
        hand.runUntil(() => hand.find<GUIBattleLogViewer>().diceCount > 0, 5);
    }

    /// <summary>Return also ends the pauses of a battle. One press too many must only show which unit it
    /// would choose as lost, not choose it.</summary>
    [Fact]
    public void The_Return_key_first_marks_a_unit_and_only_then_chooses_it()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.attack("Brask", "Marrowford");
        play.fightUntil(byKeys: false, () => hand.all<BattleUnitView>(view => view.offered != null).Any());
        var first = hand.all<BattleUnitView>(view => view.offered != null).First();
        var question = first.offered;
        hand.tap(Keys.Enter);
        Assert.Same(question, first.offered);
        Assert.True(first.isFocused && hand.stage.keyboard.showsFocus);
        hand.tap(Keys.Enter);
        Assert.NotSame(question, first.offered);
    }

    /// <summary>An arrow key shows the focus and moves it, so that the next Return counts at once. This must work in every
    /// question, not only in the first.</summary>
    [Fact]
    public void Every_loss_can_be_chosen_with_the_arrow_and_Return_keys()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.attack("Brask", "Marrowford");
        for (int loss = 0; loss < 3; loss++)
        {
            play.fightUntil(byKeys: false, () => hand.all<BattleUnitView>(view => view.offered != null).Any());
            var offered = hand.all<BattleUnitView>(view => view.offered != null).ToList();
            var question = offered[0].offered;
            if (loss == 0)
                hand.tap(Keys.Down);
            Assert.Contains(offered, view => view.showsFocus);
            hand.tap(Keys.Enter);
            Assert.NotSame(question, offered[0].offered);
            // An arrow key that is pressed too early must not open the log over the units, and must count as soon as they can be chosen.
            hand.tap(Keys.Down);
            Assert.True(!hand.stage.keyboard.showsFocus || hand.stage.keyboard.focus is BattleUnitView);
        }
    }

    /// <summary>Plays the battle for Marrowford until the player can fire the first shots. Returns its screen.</summary>
    GUIBattle watch(PlayedProgram play)
    {
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.attack("Brask", "Marrowford");
        play.fightUntil(byKeys: true, () => play.canPress("Battle_RollAll"));
        return (GUIBattle)hand.stage.screens.top!;
    }

    [Fact]
    public void The_log_explains_hits_and_panics_that_have_no_effect()
    {
        using var play = new PlayedProgram(hand);
        var screen = watch(play);
        var battle = ((ZUN_PhaseBattle)play.sc.phases.current).battleCtlr!;
        var card = play.sc.cards.First(one => one.name == "Hold the Line");
        var spared = battle.defender.units[0]!;
        hand.play(() =>
            screen.show([
                new HitsInVain(battle, BattleRole.Attacker, 7, DomainType.Land, []),
                new HitsInVain(battle, BattleRole.Attacker, 1, DomainType.Air, [spared]),
                new PanicsInVain(battle, BattleRole.Defender, 2, DomainType.Land),
                new PanicsInVain(battle, BattleRole.Defender, 1, DomainType.Air),
                new DamageImposed(battle, BattleRole.Attacker, card, 0, 1),
                new DamageCancelled(battle, BattleRole.Defender, card, 0, 2),
                new DamageCancelled(battle, BattleRole.Defender, card, 1, 0),
            ])
        );
        Assert.Equal(
            [
                "Wasted hits: 7. Nobody is left to take them",
                $"Wasted hits: 1 (air). Out of reach: {L.str(spared.shortName)}",
                "Wasted panics: 2. Nobody is left to panic",
                "Wasted panics: 1 (air). Nobody is left to panic",
                "Hold the Line: 1 hit",
                "Hold the Line: 2 hits cancelled",
                "Hold the Line: 1 panic cancelled",
            ],
            hand.find<GUIBattleLogViewer>().texts.TakeLast(7)
        );
    }

    /// <summary>The panel of losses must stay correct if units in panic return to the field because they are pursued, or die without being
    /// fired at. For example, aircraft die with the ship that carries them.</summary>
    [Theory]
    [InlineData(true, false, "In panic, Back on the field, Lost, Nobody")]
    [InlineData(true, true, "In panic, Nobody, Lost, counter")]
    [InlineData(false, true, "In panic, Nobody, Lost, counter")]
    public void The_panel_of_losses_shows_what_became_of_units_in_panic(bool isPursued, bool dies, string told)
    {
        using var play = new PlayedProgram(hand);
        var screen = watch(play);
        var battle = ((ZUN_PhaseBattle)play.sc.phases.current).battleCtlr!;
        var (fled, other) = (battle.defender.combatUnits.toUnit(), battle.attacker.combatUnits[0]!);
        fled.ForEach(unit => unit.setOnPanic(true));
        hand.play(() => screen.show([.. fled.Select(unit => new UnitPanicked(battle, unit, BattleRole.Defender))]));
        var panel = hand.find<FallenPanel>(panel => panel.all<UnitFace>().Any());
        if (isPursued)
        {
            Assert.Equal(BattleRole.Defender, battle.roleDemoralizedOrInRout());
            hand.play(() => screen.show([new BattleStepBegan(battle, BattlePhaseType.Pursuit, BattleRole.Defender)]));
        }
        if (dies)
        {
            fled.ForEach(unit => play.sc.units.killUnit(unit, UnitDamageCause.Combat, Guid.Empty));
            hand.play(() => screen.show([new SupportLost(battle, BattleRole.Attacker, [other])]));
        }
        var read = panel
            .all<Node>()
            .Select(node => node is UnitFace face && face.units.contains(fled[0]) ? "counter" : (node as Label)?.text);
        Assert.Equal(told, string.Join(", ", read.OfType<string>()));
    }

    /// <summary>All bonuses must be visible at once, so that their sum is easy to understand.</summary>
    [Fact]
    public void Six_bonuses_fit_into_a_sides_panel_without_scrolling()
    {
        using var play = new PlayedProgram(hand);
        watch(play);
        var panel = hand.find<GUIBattleHUDPlayer>();
        ModificatorList six = new();
        for (int i = 1; i <= 6; i++)
            six.add(
                new Modificator(
                    ModificatorEffectType.AttackModifier,
                    ModificatorType.Bonus,
                    ModificatorDurationType.NextPhase,
                    $"Bonus {i}",
                    i,
                    false
                )
            );
        panel.setBonusList(six);
        hand.run(.1f);
        var last = hand.find<Label>(label => label.text == "Bonus 6");
        var view = last.parent!.parent!.parent!;
        Assert.InRange(last.windowPoint(last.size).Y, 0, view.windowPoint(view.size).Y);
    }

    /// <summary>The panel is narrower in small windows, and while the player's hand is open.</summary>
    [Theory, InlineData(300), InlineData(348), InlineData(400), InlineData(520)]
    public void No_played_card_is_cut_off(int wide)
    {
        var war = new OpenWar(hand, "Velmar");
        var place = new DropPlace("") { size = new(118, 130) };
        var cards = new PlayedCards(place) { width = wide };
        hand.stage.screens.push(new Screen { children = { cards } });
        var view = hand.find<ScrollView>(view => view.isInside(cards));
        for (int i = 0; i < 12; i++)
        {
            // The place for the next card comes and goes, and takes room from the cards.
            place.visible = i % 2 == 0;
            if (place.visible)
                cards.add(war.sc.cards[i / 2]!);
            hand.run(.1f);
            float[] ends = [left(view), right(view)];
            var seen = cards
                .faces.Select(face => face.parent!)
                .Where(card => right(card) > ends[0] + 1 && left(card) < ends[1] - 1)
                .ToList();
            Assert.Equal(cards.faces.Last().parent, seen[^1]);
            Assert.All(seen, card => Assert.True(left(card) >= ends[0] - 1 && right(card) <= ends[1] + 1));
        }

        static float left(Node node) => node.windowPoint(Vector2.Zero).X;
        static float right(Node node) => node.windowPoint(node.size).X;
    }

    /// <summary>A click closes the banner even where it covers units, which react to clicks themselves.</summary>
    [Fact]
    public void A_click_closes_the_banner()
    {
        using var play = new PlayedProgram(hand);
        var screen = watch(play);
        bool isOver = false;
        hand.play(async () =>
        {
            _ = show();
            await Task.CompletedTask;
        });
        hand.run(1);
        hand.click(hand.find<PhaseBanner>());
        hand.run(.4f);
        Assert.True(isOver);

        async Task show()
        {
            await hand.find<GUIBattleRoundTitle>().show(null, "Panic");
            isOver = true;
        }
    }

    [Fact]
    public void A_unit_kept_out_of_a_battle_by_a_card_is_pale_and_its_tip_says_why()
    {
        using var play = new PlayedProgram(hand);
        watch(play);
        var view = hand.find<BattleUnitView>();
        var card = play.sc.cards.First(one => one.name == "Cracked Barrels");
        var effect = card.mainEffects![0];
        view.unit.addModificator(
            new(
                ModificatorEffectType.UnitIgnoredForBattle,
                ModificatorType.Alteration,
                ModificatorDurationType.NextPhase,
                "Reste hors de la bataille (Cracked Barrels)",
                0,
                GamePhaseType.Battle,
                effect.id,
                isInternal: false
            )
        );
        view.update();
        Assert.Equal(.2f, hand.find<UnitFace>(face => face.form == UnitForm.Battle && face.units.contains(view.unit)).alpha);
        Assert.Contains("Cracked Barrels: Stays out of the battle", UnitTips.statesOf(view.unit));
    }

    /// <summary>A war that is left during a battle continues from before that battle.</summary>
    [Fact]
    public void A_war_left_during_a_battle_continues_before_that_battle()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.attack("Brask", "Marrowford");
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        hand.tap(Keys.Enter);
        hand.runUntil(() =>
        {
            if (!play.canPress("Battle_RollEach"))
                play.dismiss();
            return play.canPress("Battle_RollEach");
        });
        hand.tap(Keys.Enter);
        hand.run(3);
        string before = steps(play);
        hand.play(() => play.program.backToMainMenu());
        hand.run(5);
        Assert.DoesNotContain(hand.stage.screens.all, screen => screen is GUIBattle);

        play.start("continue");
        hand.runUntil(() => hand.stage.screens.top is GUIFightList);
        Assert.True(play.region("Marrowford").isInBattle);
        Assert.Empty(play.sc.checkPlaces());
        Assert.Equal(before, steps(play));
    }

    /// <summary>On a busy machine other threads start late, so a battle must not depend on them.</summary>
    [Fact]
    public void A_battle_does_not_wait_for_other_threads()
    {
        // Never disposed, because on a busy machine some of the tasks begin to wait only after the test is over.
        var end = new ManualResetEventSlim();
        for (int i = 0; i < 2 * Environment.ProcessorCount; i++)
            _ = Task.Run(end.Wait);
        try
        {
            var pace = new BattlePace(hand.stage.screens.push(new Screen()));
            Task[] flows;
            using (hand.stage.loop.hold())
                flows = [new[] { pace.pause(.5f), pace.pause(1) }.all(), readOn()];
            hand.run(.9f);
            Assert.DoesNotContain(flows, flow => flow.IsCompleted);
            hand.run(.2f);
            Assert.True(flows[0].IsCompleted);
            pace.hurry();
            hand.run(.1f);
            Assert.True(flows[1].IsCompleted);

            async Task readOn() => await pace.pause(60);
        }
        finally
        {
            end.Set();
        }
    }

    [Theory, InlineData(1024, 640), InlineData(1024, 768)]
    public void The_parts_of_the_siege_screen_do_not_overlap_in_a_narrow_window(int wide, int high)
    {
        using var play = new PlayedProgram(hand);
        hand.stage.resize(wide, high);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.clearField("Marrowford");
        play.attack("Brask", "Marrowford");
        play.fightUntil(byKeys: true, () => hand.stage.screens.top is GUIPhaseSiege);
        hand.run(.5f);
        float[] fromLeftToRight =
        [
            right(hand.find<Label>(label => label.text == L.str("Siege_SurrendersOn")).parent!),
            left(hand.find<DiceButton>()),
            right(hand.find<DiceButton>()),
            left(hand.find<DieOdds>()),
            right(hand.find<DieOdds>()),
            left(hand.find<Label>(label => label.text == L.str("Siege_Inside"))),
        ];
        Assert.Equal(fromLeftToRight.Order(), fromLeftToRight);

        static float left(Node node) => node.windowPoint(Vector2.Zero).X;
        static float right(Node node) => node.windowPoint(node.area.size).X;
    }

    /// <summary>The garrison has a leader, who does not count as a unit.</summary>
    [Fact]
    public void The_siege_screen_and_its_report_count_the_same_units()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var town = play.region("Marrowford").structure!;
        play.sc.place(play.region("Marrowford").unitsEnemy(play.sc.players.current!.nationSide, false), town);
        Assert.True(town.toStack.hasLeader(false));
        town.baseSurrenderValue = 20;
        play.attack("Brask", "Marrowford");
        play.fightUntil(byKeys: true, () => hand.stage.screens.top is GUIPhaseSiege);
        hand.run(.5f);
        string[] told = [.. hand.all<Label>().Select(label => label.text)];
        play.fightUntil(byKeys: true, () => hand.stage.screens.top is GUISiegeDetails);
        hand.run(.5f);
        string lost = hand.find<Label>(label => label.text == L.str("Siege_Surrendered")).parent!.children.OfType<Label>().Last().text;
        Assert.Equal("10, General Ansel", lost);
        Assert.Contains(L.str("Siege_HoldsOut", 10), told);
    }

    /// <summary>The map takes clicks in the moment between the end of a battle and its report.</summary>
    [Fact]
    public void A_battle_report_closes_an_open_town_screen()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.attack("Brask", "Marrowford");
        play.fightUntil(byKeys: true, () => hand.stage.screens.top is GUIBattle);
        play.fightUntil(byKeys: true, () => hand.stage.screens.top is GameScene);
        play.scene.open(new GUIStructureInfos(play.scene, play.region("Velm").structure!));
        hand.runUntil(() => play.scene.openScreens.Any(screen => screen is GUIBattleDetails));
        hand.run(1);
        Assert.IsType<GUIBattleDetails>(Assert.Single(play.scene.openScreens));
    }

    /// <summary>The computer player rolls the die only after a pause, so that the human player can look at the siege first. A key press
    /// ends the pause.</summary>
    [Fact]
    public void The_computer_rolls_the_die_of_a_siege_only_after_a_pause()
    {
        using var play = new PlayedProgram(hand);
        play.besiegeByComputer();
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is GUIPhaseSiege);
        hand.run(1.5f);
        Assert.Null(hand.find<DiceButton>().value);
        hand.tap(Keys.Space);
        hand.run(.2f);
        Assert.NotNull(((ZUN_PhaseSiege)play.sc.phases.current).attackerWon);
        hand.runUntil(() => hand.find<DiceButton>().value != null, 1);
    }

    /// <summary>The town is in the mountains, where the terrain helps its defenders.</summary>
    [Fact]
    public void The_chances_of_a_siege_match_the_values_listed_beside_them()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.clearField("Stann Heights");
        play.attack("Brask", "Stann Heights");
        play.fightUntil(byKeys: true, () => hand.stage.screens.top is GUIPhaseSiege);
        hand.run(.5f);
        Assert.Equal(("2", "−1"), (valueOf("Siege_Walls"), valueOf("General_Terrain")));
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("Siege_Chances", 2, "−1", 2));

        string valueOf(string key) => hand.find<Label>(label => label.text == L.str(key)).parent!.children.OfType<Label>().Last().text;
    }

    // The strength points of all units. They do not change while shots are fired, because losses are dealt out afterwards.
    static string steps(PlayedProgram play) => string.Join(' ', play.sc.units.OrderBy(unit => unit.id).Select(unit => unit.stepsCurrent));
}
